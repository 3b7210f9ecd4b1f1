export { MemberHead } from './MemberHead'
