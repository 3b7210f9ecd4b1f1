export { type StoreApp, type StoreLinkInfo, StoreLinkType } from './StoreExit'
export { URLUtil } from './URLUtil'
