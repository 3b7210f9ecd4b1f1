/*
 * Puts panels, dialogs and menus on top of one another to show how they stack and what happens
 * when their owner goes away. `Stacking` opens two dialogs from a panel in either order, and each
 * chain ends in a menu that opens a third. `Panels` reuses one panel for two edges. Each dialog
 * element is rendered by the component that called its hook, so it lives only as long as that
 * component.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { MenuItem } from '@/framework/ui/group-menu/MenuItem'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { PopupPanel } from '@/framework/ui/overlay/PopupPanel'
import { DropDownMenu } from '@/framework/ui/popup/DropDownMenu'
import { range } from '@/framework/ui/wheel/PickerOption'
import { ScrollPriority } from '@/platform/scroll-priority'

import { DemoButton, Specimen } from '../Specimen'

export function Stacking({ report }: { report: (event: string) => void }) {
  const [isOpen, setOpen] = useState(false)
  // The first dialog precedes the second in the tree, whichever opens first. Opening them in both
  // orders shows whether the later one comes out on top regardless of that.
  const [firstDialog, showFirst] = useInfoDlg()
  const [secondDialog, showSecond] = useInfoDlg()
  // Opens first, then second, then the menu inside the second; `openSecond` is the same chain with
  // the roles swapped.
  const openFirst = () =>
    showFirst('First', <DemoButton title="Open second" onPress={() => showSecond('Second', <Menu />)} />)
  const openSecond = () =>
    showSecond('Second', <DemoButton title="Open first" onPress={() => showFirst('First', <Menu />)} />)
  return (
    <Specimen title="One above another" row>
      <DemoButton title="Panel" onPress={() => setOpen(true)} />
      <PopupPanel label="Panel" visible={isOpen} onClose={() => setOpen(false)} onDismiss={() => report('dismissed')}>
        <View style={styles.panel}>
          <DemoButton title="Open first" onPress={openFirst} />
          <DemoButton title="Open second" onPress={openSecond} />
          <ShortLivedOwner />
        </View>
      </PopupPanel>
      {firstDialog}
      {secondDialog}
    </Specimen>
  )
}

/** A menu in a dialog, from which a further dialog opens. */
function Menu() {
  // The dialog is rendered beside the drop-down and not inside it, so it doesn't depend on the
  // menu's content staying mounted.
  const [dialog, tell] = useInfoDlg()
  return (
    <>
      <DropDownMenu text="Menu">
        <View style={styles.panel}>
          <DemoButton title="Open third" onPress={() => tell('Third', 'It lies above the menu.')} />
        </View>
      </DropDownMenu>
      {dialog}
    </>
  )
}

export function Panels() {
  const [slideFrom, setSlideFrom] = useState<'bottom' | 'right'>('bottom')
  const [isOpen, setOpen] = useState(false)
  // Sets the edge together with the open flag. React batches both updates, so the panel opens from
  // the requested side and not from the previous one.
  function open(edge: typeof slideFrom) {
    setSlideFrom(edge)
    setOpen(true)
  }

  return (
    <Specimen title="PopupPanel" row>
      <DemoButton title="With a list" onPress={() => open('bottom')} />
      <DemoButton title="From the side" onPress={() => open('right')} />
      <PopupPanel label="List" visible={isOpen} slideFrom={slideFrom} onClose={() => setOpen(false)}>
        <HeaderBar title="List" style={styles.handle} />
        <ScrollPriority>
          <ScrollView style={styles.list}>
            {range(1, 20).map((row) => (
              <MenuItem key={row} item={{ title: `Row ${row}`, action: () => setOpen(false) }} isFirst={row === 1} />
            ))}
          </ScrollView>
        </ScrollPriority>
      </PopupPanel>
    </Specimen>
  )
}

/**
 * Raising the number changes the key from 0 to 1, so React unmounts the old `Owner`, with its hook
 * and dialog, and mounts a fresh one.
 */
function ShortLivedOwner() {
  const [generation, setGeneration] = useState(0)
  return <Owner key={generation} onRemove={() => setGeneration(generation + 1)} />
}

/**
 * `onRemove` is passed on as the callback of the dialog. When it runs, the component that renders
 * the dialog is replaced, which takes the kept dialog away.
 */
function Owner({ onRemove }: { onRemove: () => void }) {
  const [dialog, tell] = useInfoDlg({ keepShowing: true, btnText: 'Remove the owner' })
  return (
    <>
      <DemoButton title="Open a kept one" onPress={() => tell('Kept', 'It goes when its owner does.', onRemove)} />
      {dialog}
    </>
  )
}

const styles = StyleSheet.create({
  panel: { padding: 30, gap: 16 },
  handle: { paddingTop: 0 },
  list: { maxHeight: 300, paddingHorizontal: 30 },
})
