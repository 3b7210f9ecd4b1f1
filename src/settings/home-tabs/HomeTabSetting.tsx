import { StyleSheet, View } from 'react-native'

import { getHomeTabs, type HomeTab, type HomeTabFilter, withDefaultTab } from '@/domain/home/homeTabs'
import { useService, useSetting } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { DraggableSortList } from '@/framework/ui/sortable/DraggableSortList'
import { SortHandle } from '@/framework/ui/sortable/SortHandle'
import { Switch } from '@/framework/ui/switch/Switch'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { shrinkToFit } from '@/platform/fonts/shrinkToFit'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { findOtherShownTab, withTabSwitched } from './tabChanges'

const COLUMNS = ['status.statusOnOff', 'status.defaultSelected', 'status.statusSort'] as const

/** Which tabs the Home screen shows, in what order, and on which it opens. */
export function HomeTabSetting() {
  const { t } = useTrans()
  const settings = useService('SettingService')
  const filter = useSetting('homeTabFilter')
  const tabs = getHomeTabs(filter, true)
  const [infoDialog, inform] = useInfoDlg()
  const showFailure = useFailureNotice()

  const save = (change: (stored: HomeTabFilter) => HomeTabFilter) =>
    settings.updateSetting('homeTabFilter', change).catch(showFailure)

  function onItemOn({ key }: HomeTab, on: boolean) {
    if (on || findOtherShownTab(filter, key)) void save((stored) => withTabSwitched(stored, key, on))
    else inform(t('dlg.kindReminder'), t('setting.needAtLeastOneFeature'))
  }

  function onItemsSorted(sorted: HomeTab[], from: number, to: number) {
    return from === to ? undefined : save((stored) => ({ ...stored, sorted: sorted.map(({ key }) => key) }))
  }

  return (
    <View style={BaseStyles.basePage}>
      <DraggableSortList
        items={tabs}
        keyExtractor={(tab) => tab.key}
        renderHeader={() => (
          <View style={styles.header}>
            {COLUMNS.map((title) => (
              <VeltoText key={title} style={styles.columnTitle}>
                {t(title)}
              </VeltoText>
            ))}
          </View>
        )}
        renderItem={(tab, _index, isFloating) => (
          <TabRow
            tab={tab}
            isOn={!!filter[tab.key]?.on}
            isRuled={!isFloating}
            onSwitch={(on) => onItemOn(tab, on)}
            onSelect={() => {
              if (!tab.sel) void save((stored) => withDefaultTab(stored, tab.key))
            }}
          />
        )}
        onItemsSorted={onItemsSorted}
        contentContainerStyle={styles.card}
      />
      {infoDialog}
    </View>
  )
}

interface TabRowProps {
  tab: HomeTab
  isOn: boolean
  isRuled: boolean
  onSwitch: (on: boolean) => void
  onSelect: () => void
}

function TabRow({ tab, isOn, isRuled, onSwitch, onSelect }: TabRowProps) {
  const { t } = useTrans()
  const name = t(tab.nameKey)
  const isDefault = !!tab.sel
  return (
    <View style={styles.row}>
      {isRuled && <View style={styles.rule} />}
      <MyImage source={isOn ? tab.iconSelected : tab.icon} style={styles.icon} />
      <VeltoText
        key={name}
        {...shrinkToFit(0.6)}
        maxFontSizeMultiplier={1.5}
        style={[styles.name, !isOn && styles.nameOff]}
      >
        {name}
      </VeltoText>
      <View style={styles.cell}>
        <Switch label={name} value={isOn} onValueChange={onSwitch} />
      </View>
      <Touchable
        role="radio"
        label={`${t('status.defaultSelected')}: ${name}`}
        checked={isDefault}
        onPress={onSelect}
        style={styles.cell}
      >
        <RoundTick ticked={isDefault} size={MARK_SIZE} />
      </Touchable>
      <SortHandle name={name} style={styles.cell}>
        <MyImage source={getBaseIcon('fill', 'sort-yellow-circular-white-border')} style={styles.handle} />
      </SortHandle>
    </View>
  )
}

const COLUMN_WIDTH = 48
const MARK_SIZE = 24
const PADDING = 18
const PADDING_RIGHT = 6

const styles = StyleSheet.create({
  card: { ...BaseStyles.baseBoxWhite, margin: LayoutConstants.boxMargin },
  header: { ...BaseStyles.flexRowRight, height: 48, paddingRight: PADDING_RIGHT },
  columnTitle: { ...getFont('Font-11N-Gray55'), width: COLUMN_WIDTH },
  row: { ...BaseStyles.flexRowLeft, height: 60, paddingLeft: PADDING, paddingRight: PADDING_RIGHT },
  rule: {
    position: 'absolute',
    top: 0,
    left: PADDING,
    right: PADDING,
    height: 1,
    backgroundColor: getColor('Gray-15'),
  },
  icon: { width: 20, height: 20, marginRight: 10 },
  name: { ...getFont('Font-13B-Black20'), flex: 1, textAlign: 'left' },
  nameOff: { color: getColor('Gray-55') },
  cell: { ...BaseStyles.flexRowCenter, width: COLUMN_WIDTH, height: '100%' },
  handle: { width: MARK_SIZE, height: MARK_SIZE },
})
