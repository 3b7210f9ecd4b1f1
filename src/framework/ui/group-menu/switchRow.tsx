import { Switch } from '../switch/Switch'
import type { GroupMenuItem } from './MenuItem'

/** Ends a row with a switch named after it. Without `onChange` the switch only shows its state. */
export function switchRow(row: GroupMenuItem, value: boolean, onChange?: (wanted: boolean) => void): GroupMenuItem {
  return {
    ...row,
    flexSide: 'left',
    infoComponent: <Switch label={row.title} value={value} disabled={!onChange} onValueChange={onChange} />,
  }
}
