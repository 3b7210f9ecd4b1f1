/*
 * Shows the framework's menus in use: drawers from the left and the right, a popup menu inside a
 * tooltip, and drop-down lists for one or several choices. Opening and closing go through ref
 * handles where this code needs control, while the selected keys live in React state beside each
 * menu. Choices travel up through `onReport` into a single string, so each report replaces the one
 * before. The single-choice list reports nothing, because its own button text shows the result.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { DrawerMenu, type DrawerMenuHandle } from '@/framework/ui/drawer/DrawerMenu'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { DropDownMenu, type DropDownMenuHandle } from '@/framework/ui/popup/DropDownMenu'
import { MenuList } from '@/framework/ui/popup/MenuList'
import { PopupMenu } from '@/framework/ui/popup/PopupMenu'
import { ToolTips, type ToolTipsHandle } from '@/framework/ui/popup/ToolTips'
import { BaseStyles } from '@/resources/BaseStyles'
import { getTabIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { useEventGroups } from '../samples'
import { DemoButton, Report, Shelf, Specimen } from '../Specimen'

export function MenusSection() {
  const [report, setReport] = useState('')
  return (
    <>
      <Shelf>
        <Specimen title="DrawerMenu" row>
          <Drawer side="left" onReport={setReport} />
          <Drawer side="right" onReport={setReport} />
        </Specimen>
        <Specimen title="ToolTips with PopupMenu" row>
          <ModePopup onReport={setReport} />
        </Specimen>
        <Specimen title="DropDownMenu with MenuList">
          <View style={BaseStyles.flexRowAdjust}>
            <SingleChoice />
            <DropDownMenu text="Disabled" disabled>
              {null}
            </DropDownMenu>
          </View>
        </Specimen>
        <Report>{report}</Report>
      </Shelf>
      <View style={styles.corner}>
        <MultipleChoice onReport={setReport} />
      </View>
    </>
  )
}

interface Reporting {
  onReport: (report: string) => void
}

/**
 * The drawer stays in the tree beside its button and is driven by its handle alone, without an
 * open flag in state. The second argument of `show` is the callback that reports the side; the
 * back button of the header calls `hide`.
 */
function Drawer({ side, onReport }: Reporting & { side: 'left' | 'right' }) {
  const { t } = useTrans()
  const drawer = useRef<DrawerMenuHandle>(null)
  const groups = useEventGroups()
  // The groups are listed twice to get a longer menu, so each name occurs at least twice and a
  // title can't identify a row.
  const rows = [...groups, ...groups].map(({ name }) => ({ title: name, action: () => onReport(name) }))
  return (
    <>
      <DemoButton
        title={`From the ${side}`}
        onPress={() => drawer.current?.show(undefined, () => onReport(`Closed to the ${side}`))}
      />
      <DrawerMenu ref={drawer} slideFrom={side} label="Drawer">
        <HeaderBar title={t('home.commonSettings')} onBack={() => drawer.current?.hide()} />
        <Shelf>
          <ModePopup onReport={onReport} />
          <GroupMenu items={rows} hideRightArrow />
        </Shelf>
      </DrawerMenu>
    </>
  )
}

/**
 * Used both directly in the section and inside each drawer. Every instance has its own ref and its
 * own selected value, so a choice in one leaves the others as they were.
 */
function ModePopup({ onReport }: Reporting) {
  const { t } = useTrans()
  const popup = useRef<ToolTipsHandle>(null)
  const [value, setValue] = useState('status')
  const icons = { icon: getTabIcon('home-unselected'), activeIcon: getTabIcon('home-selected') }
  const items = useEventGroups().map(({ key, name }) => ({ value: key, label: name, ...icons }))

  // Closes the popup before recording the choice. The next press passes `show` an element built
  // with the new value.
  function choose(chosen: string) {
    popup.current?.hide()
    setValue(chosen)
    onReport(chosen)
  }

  const menu = <PopupMenu title={t('home.modeSelection')} items={items} value={value} onSelect={choose} />
  return (
    <>
      <DemoButton title="Open popup" onPress={() => popup.current?.show({ left: 10, bottom: 200 }, menu)} />
      <ToolTips ref={popup} label="Popup" />
    </>
  )
}

function SingleChoice() {
  const menu = useRef<DropDownMenuHandle>(null)
  // An array even for a single choice, because `MenuList` takes its selection as a list of keys.
  const [keys, setKeys] = useState(['status'])
  const items = useEventGroups().map(({ key, name }) => ({ key, title: name, icon: getTabIcon('home-selected') }))
  // Looks up the item for the button's text and icon. With `['status']` it is the group of that
  // key; if no group matches, the text is empty and there is no icon.
  const chosen = items.find(({ key }) => keys.includes(key))
  return (
    <DropDownMenu ref={menu} text={chosen?.title ?? ''} icon={chosen?.icon}>
      <MenuList
        items={items}
        selectedKeys={keys}
        onSelect={(next) => {
          setKeys(next)
          menu.current?.hide()
        }}
      />
    </DropDownMenu>
  )
}

function MultipleChoice({ onReport }: Reporting) {
  const [keys, setKeys] = useState(['status'])
  const items = useEventGroups().map(({ key, name }) => ({ key, title: name }))
  // Splits by position, not by key: items 0 to 2 go under the first title and the rest under the
  // second. A change in the order of the groups therefore moves items between the columns.
  const groups = [
    { title: 'Body', items: items.slice(0, 3) },
    { title: 'Habits', items: items.slice(3) },
  ]
  return (
    <DropDownMenu text="Several">
      <MenuList
        canMulti
        groups={groups}
        selectedKeys={keys}
        style={styles.columns}
        onSelect={(next) => {
          // `next` is the whole new selection, not just the key that was tapped. The menu isn't
          // hidden here, unlike in `SingleChoice`.
          setKeys(next)
          onReport(next.join(' '))
        }}
      />
    </DropDownMenu>
  )
}

const styles = StyleSheet.create({
  corner: { ...BaseStyles.flexRowRight, padding: 30 },
  columns: { width: 220 },
})
