/*
 * Lays out the home tabs in the header strip, as many as the width allows, and moves the rest into
 * a popup behind the "more" button. `useInlineTabs` decides where the list is cut, and both the
 * popup's position and `useSyncIconPlace` depend on that number. Choosing a tab, in the strip or
 * in the popup, goes through `select`, which reports to the parent; the parent owns the selected
 * key, and only the popup's open state is kept here.
 */
import { useNavigation } from '@react-navigation/native'
import { Fragment, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { HomeTab, HomeTabKey } from '@/domain/home/homeTabs'
import type { Navigation } from '@/framework/navigation/pages'
import { Popup } from '@/framework/ui/popup/Popup'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBannerIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { SyncStatusIcon } from '@/sync'
import { useTrans } from '@/texts/AppI18n'

import { useHomeLayout } from '../homeLayout'
import {
  HeaderStrip,
  STRIP_BUTTON_SIZE,
  STRIP_MARGIN,
  StripButton,
  StripDivider,
  StripGap,
  StripIcon,
} from './HeaderStrip'

/**
 * Width kept free at the right for the home picture.
 */
const PICTURE_ROOM = 130
/** The menu, "more", and the sync status. */
const OTHER_BUTTONS = 3

/** How many tabs stand in the strip itself. */
function useInlineTabs(): number {
  // On a window 390 wide, 390 - 130 - 15 leaves 245, which holds 6 buttons; less the 3 others, 3
  // tabs stay inline. The 1-wide dividers are not counted here.
  const room = useHomeLayout().width - PICTURE_ROOM - STRIP_MARGIN
  // One tab stays in the strip even where the sum gives zero or less.
  return Math.max(1, Math.floor(room / STRIP_BUTTON_SIZE) - OTHER_BUTTONS)
}

/** The place of the sync icon. Each button before it is followed by a divider of width 1. */
export function useSyncIconPlace(tabCount: number) {
  const { headerHeight } = useHomeLayout()
  // The 2 stands for the menu and "more", which also have a line of width 1 after them. With 3
  // inline tabs, left is 15 + 5 * 41 = 220. With fewer tabs than fit, the actual count is used,
  // since the icon moves left. The top follows from the strip sitting at the bottom of the header,
  // above its padding.
  return {
    left: STRIP_MARGIN + (Math.min(tabCount, useInlineTabs()) + 2) * (STRIP_BUTTON_SIZE + 1),
    top: headerHeight - STRIP_MARGIN - STRIP_BUTTON_SIZE,
  }
}

interface HomeHeaderProps {
  tabs: readonly HomeTab[]
  tabKey: HomeTabKey
  onSelectTab: (key: HomeTabKey) => void
  onMenu: () => void
}

/** The home tabs that fit beside the picture, and a popup for the others. */
export function HomeHeader({ tabs, tabKey, onSelectTab, onMenu }: HomeHeaderProps) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const [isOpen, setOpen] = useState(false)
  const { headerHeight } = useHomeLayout()
  const inlineTabs = useInlineTabs()
  // Opens near the left edge of "more" and overlaps the header by 10. With 3 inline tabs, left is
  // 20 + 4 * 40 = 180, while the button begins at 15 + 4 * 41 = 179.
  const popupPosition = { top: headerHeight - 10, left: 20 + (inlineTabs + 1) * STRIP_BUTTON_SIZE }
  const overflow = tabs.slice(inlineTabs)
  // When the selected tab is hidden in the popup, "more" is highlighted in its place, so the strip
  // still shows where the selection is.
  const holdsSelected = overflow.some(({ key }) => key === tabKey)
  const iconOf = (tab: HomeTab) => (tab.key === tabKey ? tab.iconSelected : tab.icon)

  // Also serves the inline tabs, for which closing the popup changes nothing.
  function select(key: HomeTabKey) {
    setOpen(false)
    onSelectTab(key)
  }

  // Reached from the popup's last row, or directly from "more" when no tab overflows, as the popup
  // would then hold this row alone. Closing first keeps the popup from being open on return.
  function manageTabs() {
    setOpen(false)
    navigation.navigate('HomeTabSetting')
  }

  return (
    <HeaderStrip onMenu={onMenu}>
      <View role="tablist" style={BaseStyles.flexRowLeft}>
        {tabs.slice(0, inlineTabs).map((tab) => (
          <Fragment key={tab.key}>
            <StripButton
              role="tab"
              label={t(tab.nameKey)}
              icon={iconOf(tab)}
              selected={tab.key === tabKey}
              highlighted={tab.key === tabKey}
              onPress={() => select(tab.key)}
            />
            <StripDivider />
          </Fragment>
        ))}
      </View>
      <StripButton
        label={t('a11y.more')}
        icon={getBannerIcon(holdsSelected ? 'more-dark' : 'more-gray')}
        highlighted={holdsSelected}
        onPress={overflow.length > 0 ? () => setOpen(true) : manageTabs}
      />
      <StripGap />
      <SyncStatusIcon />
      <Popup visible={isOpen} position={popupPosition} label={t('a11y.more')} onClose={() => setOpen(false)}>
        <View style={styles.card}>
          {overflow.map((tab) => (
            <Fragment key={tab.key}>
              <Row
                title={t(tab.nameKey)}
                icon={iconOf(tab)}
                selected={tab.key === tabKey}
                onPress={() => select(tab.key)}
              />
              <View style={styles.rule} />
            </Fragment>
          ))}
          <Row title={t('home.tabManage')} icon={getBannerIcon('config-gray')} onPress={manageTabs} />
        </View>
      </Popup>
    </HeaderStrip>
  )
}

/**
 * The whole row is the touch target, so it holds a `StripIcon` rather than a `StripButton`.
 */
function Row({
  title,
  icon,
  selected,
  onPress,
}: {
  title: string
  icon: Picture
  selected?: boolean
  onPress: () => void
}) {
  return (
    <Touchable style={styles.row} onPress={onPress}>
      <StripIcon icon={icon} highlighted={selected} />
      <VeltoText style={getFont(selected ? 'Font-12B-Black20' : 'Font-12B-Gray55')}>{title}</VeltoText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  card: { ...BaseStyles.floatingBox, borderRadius: 14, backgroundColor: getColor('White') },
  row: { ...BaseStyles.flexRowLeft, gap: 8, height: 50, paddingLeft: 12, paddingRight: 20 },
  rule: { height: 1, marginHorizontal: 14, backgroundColor: getColor('Gray-15') },
})
