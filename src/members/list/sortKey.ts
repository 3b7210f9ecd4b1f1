const STEP = 10

/**
 * The sort key of a member dropped between two others, so that no other member has to be saved. The random part gives
 * different keys when two devices move members to the same end.
 */
export function getSortKeyBetween(
  before: number | undefined,
  after: number | undefined,
  random = Math.random(),
): number {
  const step = STEP + random * STEP
  if (before === undefined) return (after ?? 0) - step
  const middle = (before + (after ?? before)) / 2
  return middle === before ? before + step : middle
}
