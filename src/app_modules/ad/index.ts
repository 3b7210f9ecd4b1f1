export { AdModule } from './AdModule'
export { MaternalAppKey } from './catalogue/VeltoApps'
export { Discovery } from './discovery/Discovery'
export { adPages } from './routes'
