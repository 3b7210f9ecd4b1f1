/**
 * Gives the gender codes as constants and a matching union type.
 */
export const Gender = { Female: 'female', Male: 'male', Unknown: 'unknown' } as const
export type Gender = (typeof Gender)[keyof typeof Gender]
