export { AddMember } from './AddMember'
export { Finish } from './greeting/Finish'
export { SetupIndex } from './greeting/SetupIndex'
export { Steps } from './Steps'
