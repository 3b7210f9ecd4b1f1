export { MemberHead } from './MemberHead'
export { RecordSetting } from './list/RecordSetting'
