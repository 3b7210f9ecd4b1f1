import { EventType } from '@/domain/events/EventType'
import { getEventUnitName, getOfferedWeightUnits, HeightUnits, TemperUnits } from '@/domain/events/eventUnits'
import type { SettingValues } from '@/framework/catalogue'
import { useRead } from '@/framework/store/hooks'
import { useSaveSetting } from '@/framework/store/useSaveSetting'
import type { ListSelectDialogHandle } from '@/framework/ui/dialogs/ListSelectDialog'
import type { GroupMenuItem } from '@/framework/ui/group-menu/MenuItem'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { type TextKey, useTrans } from '@/texts/AppI18n'

type ShowList = ListSelectDialogHandle['show']

const MEASURES = {
  weightUnit: { type: EventType.Weight, name: 'weight', dialogTitle: 'setting.selectWeightUnit' },
  temperUnit: { type: EventType.Temper, name: 'temperature', dialogTitle: 'setting.selectTemperUnit' },
  heightUnit: { type: EventType.Height, name: 'height', dialogTitle: 'setting.selectHeightUnit' },
} as const

export function useUnitRows(showList: ShowList): GroupMenuItem[] {
  const { language } = useTrans()
  const weightUnits = getOfferedWeightUnits(language)
  return [
    useUnitRow('weightUnit', weightUnits, showList),
    useUnitRow('temperUnit', TemperUnits, showList),
    useUnitRow('heightUnit', HeightUnits, showList),
  ]
}

function useUnitRow<Key extends keyof typeof MEASURES>(
  setting: Key,
  units: readonly { key: SettingValues[Key]; nameKey: TextKey }[],
  showList: ShowList,
): GroupMenuItem {
  const { t } = useTrans()
  const { type, name, dialogTitle } = MEASURES[setting]
  const save = useSaveSetting(setting)
  const inEffect = useRead((app) => app.EventService.getEventUnitKey(type))
  const data = units.map(({ key, nameKey }) => ({ value: key, label: t(nameKey) }))
  const shown = data.find(({ value }) => value === inEffect) ?? data[0]
  return {
    key: setting,
    icon: getCommIcon(name),
    title: t(`setting.${name}`),
    info: getEventUnitName(t, type, inEffect),
    action: shown && (() => showList({ title: t(dialogTitle), data, value: shown.value, onConfirm: save })),
  }
}
