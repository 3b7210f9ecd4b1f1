export { MemberSettingScreen } from './detail/MemberSettingScreen'
export { useCycleDisplayChoice } from './detail/useCycleDisplayChoice'
export { RecordSetting } from './list/RecordSetting'
export { MemberHead } from './MemberHead'
