import { useTrans } from '@/texts/AppI18n'

const GROUPS = ['status', 'indicator', 'symptom', 'medicine', 'food_drink', 'sport', 'note'] as const

/** Seven real names to fill lists with, so that each language shows its own lengths. */
export function useEventGroups(): { key: string; name: string }[] {
  const { t } = useTrans()
  return GROUPS.map((key) => ({ key, name: t(`types.group_${key}`) }))
}
