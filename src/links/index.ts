export { URLUtil } from './URLUtil'
