/*
 * Shows header and bottom bars in several combinations of buttons. Each handler writes the name of
 * its button into one report line below them.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { HeaderBar, HeaderButton } from '@/framework/ui/header/HeaderBar'
import { getIcon } from '@/resources/pictures/FrameworkIcons'
import { useTrans } from '@/texts/AppI18n'

import { Report } from '../Specimen'

export function BarsSection() {
  const { t } = useTrans()
  const [report, setReport] = useState('')
  // Calling `tell` while drawing only makes a handler; the report changes on the press.
  // `tell('Back')` thus puts "Back" in the report and replaces the name before it.
  const tell = (name: string) => () => setReport(name)
  return (
    <ScrollView contentContainerStyle={styles.bars}>
      <HeaderBar
        title={t('event.allEventsDisabledMsg')}
        right={<HeaderButton icon={getIcon('icon-share')} label={t('a11y.share')} onPress={tell('Share')} />}
        onBack={tell('Back')}
      />
      <BottomBtn onPress={tell('Main')} />
      <BottomBtn
        title={t('sync.syncData')}
        cancelText={t('dlg.cancel')}
        onPress={tell('Main')}
        onCancel={tell('Cancel')}
      />
      <BottomBtn
        disabled
        btnStyle={styles.dimmed}
        previousText={t('a11y.previous')}
        cancelText={t('dlg.cancel')}
        onPrevious={tell('Previous')}
        onCancel={tell('Cancel')}
      />
      <Report>{report}</Report>
    </ScrollView>
  )
}

/**
 * There is padding only above and below, so the bars can reach both edges of the page. `Shelf`
 * would inset them by 20 on each side.
 */
const styles = StyleSheet.create({
  bars: { gap: 20, paddingVertical: 20 },
  dimmed: { opacity: 0.5 },
})
