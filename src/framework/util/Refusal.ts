/** A command has declined, and would again. The message is in her language, and `useFailureNotice` shows it. */
export class Refusal extends Error {}
