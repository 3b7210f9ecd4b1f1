/**
 * The drawer is in exactly one of these modes; the type below is derived from the values, so a new
 * mode is added only here.
 */
export const DetailPageMode = { Normal: 'normal', Edit: 'edit', Delete: 'delete' } as const
export type DetailPageMode = (typeof DetailPageMode)[keyof typeof DetailPageMode]
