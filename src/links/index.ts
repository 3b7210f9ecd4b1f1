export { type StoreLinkInfo, StoreLinkType } from './StoreExit'
export { URLUtil } from './URLUtil'
