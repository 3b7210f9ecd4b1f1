export { getCycleDisplays } from './detail/choices'
export { MemberSettingScreen } from './detail/MemberSettingScreen'
export { RecordSetting } from './list/RecordSetting'
export { MemberHead } from './MemberHead'
