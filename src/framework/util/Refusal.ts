/** A command has declined, and nothing is at fault. The message is in her language, and `useFailureNotice` shows it. */
export class Refusal extends Error {}
