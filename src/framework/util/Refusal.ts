/** A refusal that a second try would meet too. The message is in her language, and `useFailureNotice` shows it. */
export class Refusal extends Error {}
