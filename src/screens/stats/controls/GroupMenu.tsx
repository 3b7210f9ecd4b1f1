/*
 * Shows the home picture with a label for the current statistics and, in the events view, a popup
 * menu of item groups below it. The menu is built from the switched-on event types, with the
 * period in front and the settings at the end. Choosing a group writes its head type into the
 * shared filter, from which the item shown here is expected to come back as a prop. Whether the
 * popup is open is the only state kept here.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { getGroupByEvent } from '@/domain/events/eventCatalogue'
import { StatTopType } from '@/domain/StatFilter'
import { useEventTypes } from '@/engine/events/eventHooks'
import { KnownLang } from '@/framework/constants'
import { MyImage } from '@/framework/ui/image/MyImage'
import { Popup } from '@/framework/ui/popup/Popup'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { StatusPicture, useHomeHeaderHeight } from '@/screens/home'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { useChangeFilter } from '../statHooks'
import type { StatItem } from '../StatService'
import { ChoiceList } from './ChoiceList'
import { getGroupHead, getStatGroups } from './statItems'

interface GroupMenuProps {
  topType: StatTopType
  item: StatItem
  /**
   * Without periods the menu has no period entry.
   */
  hasPeriods: boolean
  onSettings: () => void
}

/** Her home picture with its label, which names what is shown, and leads to the other groups of items. */
export function GroupMenu({ topType, item, hasPeriods, onSettings }: GroupMenuProps) {
  const { t, language } = useTrans()
  const changeFilter = useChangeFilter()
  const switchedOn = useEventTypes()
  const [isOpen, setOpen] = useState(false)
  const close = () => setOpen(false)
  const underTheLabel = { top: useHomeHeaderHeight() + 50, right: 20 }
  // Outside the events view the label gets neither the arrow nor a press handler, so the popup
  // cannot be opened from it.
  const hasMenu = topType === StatTopType.Events

  // The label has no room for the English word "Statistics".
  const isEnglish = language === KnownLang.en
  const periodTitle = t(isEnglish ? 'stat.periodLabel' : 'stat.periodStatTitle')
  // In English the name of the group stands alone; in other languages the word for statistics is
  // appended to it.
  const getGroupTitle = (nameKey: TextKey) => t(nameKey) + (isEnglish ? '' : t('stat.statTitle'))

  // The period is tested first, so it keeps its title in either view. That test also narrows the
  // item to an event type, which getGroupByEvent needs. An event without a group gets the general
  // title.
  function getLabel() {
    if (item === 'period') return periodTitle
    if (topType === StatTopType.Calendar) return t('types.stat_calendar')
    const group = getGroupByEvent(item)
    return group ? getGroupTitle(group.nameKey) : t('types.stat_events')
  }

  // The settings share the list with the groups but are no item, so their key is caught before it
  // could reach the filter. The mark goes to the head of the item's group: with temperature and
  // weight switched on, in that order and in one group, Weight marks the entry whose key is
  // Temper.
  return (
    <>
      <StatusPicture
        label={getLabel()}
        accessory={
          hasMenu && (
            <MyImage
              source={getBaseIcon('fill', 'triangle-down-gray50')}
              tintColor={getColor('Green-50')}
              style={styles.arrow}
            />
          )
        }
        onLabelPress={hasMenu ? () => setOpen(true) : undefined}
      />
      <Popup visible={isOpen} position={underTheLabel} onClose={close}>
        <View style={styles.menu}>
          <ChoiceList<StatItem | 'setting'>
            items={[
              ...(hasPeriods ? [{ key: 'period' as const, title: periodTitle }] : []),
              ...getStatGroups(switchedOn).map(({ head, nameKey }) => ({ key: head, title: getGroupTitle(nameKey) })),
              { key: 'setting', title: t('stat.settingsTitle') },
            ]}
            selectedKey={item === 'period' ? item : getGroupHead(switchedOn, item)}
            onSelect={(key) => (key === 'setting' ? onSettings() : changeFilter({ eventType: key }))}
            onClose={close}
          />
        </View>
      </Popup>
    </>
  )
}

const styles = StyleSheet.create({
  arrow: { width: 8, height: 8 },
  menu: { ...BaseStyles.baseBoxGray, ...BaseStyles.floatingBox, overflow: 'hidden' },
})
