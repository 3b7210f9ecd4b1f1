/** What the Stats tab offers to other features. */
export { StatsIndex } from './StatsIndex'
