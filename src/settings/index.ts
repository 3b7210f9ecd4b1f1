export { HomeTabSetting } from './home-tabs/HomeTabSetting'
export { PregnancyStartSetting } from './pregnancy-start/PregnancyStartSetting'
export { RecordModeSetting } from './record-mode/RecordModeSetting'
export { SettingIndex } from './SettingIndex'
