export { NewNotifySettingDetail } from './editor/NewNotifySettingDetail'
export { MemberNotifySetting } from './legacy-times/MemberNotifySetting'
export { NewNotifySetting } from './list/NewNotifySetting'
