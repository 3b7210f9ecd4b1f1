import { Explanation } from './Explanation'

/** A refusal that a second try would meet too. `useFailureNotice` shows its message. */
export class Refusal extends Explanation {}
