import type { TaskSwitcher } from './types'

export const taskSwitcher: TaskSwitcher = {
  hidePicture: () => {},
  isPictureDue: () => false,
  subscribe: () => () => {},
}
