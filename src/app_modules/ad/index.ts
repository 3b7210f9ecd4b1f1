export { MaternalAppKey } from './catalogue/VeltoApps'
