export { SettingIndex } from './SettingIndex'
