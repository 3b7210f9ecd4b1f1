export { AppUpdateChecker } from './AppUpdateChecker'
