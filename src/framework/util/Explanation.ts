/** An error whose message is written for her: the server's own answer, or a text of ours. Any other tells developers. */
export class Explanation extends Error {}
