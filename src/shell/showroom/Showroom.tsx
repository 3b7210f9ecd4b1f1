/*
 * Draws either a list of buttons or one section of controls under a shared header. The outermost
 * component waits for the fonts and the language, then mounts the stage, which supplies the bottom
 * inset and the host for overlays. Inside it a single piece of state, the name of the open
 * section, decides what is shown, and both ways back clear it.
 */
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { SafeAreaProvider, useSafeAreaInsets } from 'react-native-safe-area-context'

import { KnownLang } from '@/framework/constants'
import { getDeviceLanguage, i18n } from '@/framework/i18n/I18nCore'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { OverlayHost } from '@/framework/ui/overlay/OverlayHost'
import { useBackKey } from '@/framework/ui/overlay/useBackKey'
import { LetterScale } from '@/framework/ui/text/LetterScale'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { log } from '@/framework/util/log'
import { BaseStyles } from '@/resources/BaseStyles'
import { loadFonts } from '@/resources/loadFonts'

import { sections } from './sections'
import { DemoButton, Shelf, Specimen } from './Specimen'

/** Every shared control in its states, without store or database. `npm run showroom` starts it. */
export function Showroom() {
  const [isReady, setReady] = useState(false)
  useEffect(() => {
    // `finally` opens the stage after a failure too, so missing fonts do not leave the page blank.
    // `Promise.all` rejects at the first failure, so the other task may still be running then.
    Promise.all([loadFonts(), i18n.changeLanguage(getDeviceLanguage())])
      .catch((error: unknown) => log.error('The fonts did not load', error))
      .finally(() => setReady(true))
  }, [])

  return (
    <GestureHandlerRootView style={styles.fill}>
      <SafeAreaProvider>
        <LetterScale>{isReady && <Stage />}</LetterScale>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  )
}

/** As in the application, everything ends above Android's navigation bar. */
function Stage() {
  // The insets come from `SafeAreaProvider`, so this has to be a component below it and cannot be
  // part of `Showroom`.
  const { bottom } = useSafeAreaInsets()
  return (
    <View style={[styles.fill, DeviceUtil.isAndroid && { paddingBottom: bottom }]}>
      <OverlayHost>
        <Pages />
      </OverlayHost>
    </View>
  )
}

function Pages() {
  const [name, setName] = useState<string>()
  // Undefined while the contents are shown; the back key and the header's back button both depend
  // on that.
  const Section = name ? sections[name] : undefined
  const leave = () => setName(undefined)
  // The answer tells whether there was a section to leave. `Section` belongs to this render, so
  // calling `leave` first does not change it.
  useBackKey(() => {
    leave()
    return Section !== undefined
  })

  return (
    <View role="main" style={BaseStyles.basePage}>
      <HeaderBar title={name ?? 'Showroom'} onBack={Section && leave} />
      {Section ? <Section /> : <Contents onOpen={setName} />}
    </View>
  )
}

/**
 * The buttons come from the keys of `sections` and the values of `KnownLang`, so a new entry in
 * either gets its button without a change here.
 */
function Contents({ onOpen }: { onOpen: (name: string) => void }) {
  return (
    <Shelf>
      <Specimen title="Controls" row>
        {Object.keys(sections).map((name) => (
          <DemoButton key={name} title={name} onPress={() => onOpen(name)} />
        ))}
      </Specimen>
      <Specimen title="Language" row>
        {Object.values(KnownLang).map((language) => (
          <DemoButton key={language} title={language} onPress={() => void i18n.changeLanguage(language)} />
        ))}
      </Specimen>
    </Shelf>
  )
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
