export { BadgeService } from './BadgeService'
