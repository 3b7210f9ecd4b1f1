/** The last moment that a date can name. Beyond it, adding a millisecond would soon change nothing. */
export const END_OF_TIME = 8.64e15

/** The time of a version that was made from another one. A friend can send one from the end of time. */
export const timeAfter = (time: number): number => Math.min(time + 1, END_OF_TIME)
