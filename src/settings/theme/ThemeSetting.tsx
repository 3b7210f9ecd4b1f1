import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useCurrentMemberKey, useMember } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { HeaderBar } from '@/framework/ui/header/HeaderBar'
import { SwiperPage } from '@/framework/ui/pager/SwiperPage'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { useTrans } from '@/texts/AppI18n'

import { ThemeContentSetting } from './content/ThemeContentSetting'
import { HomeIconList } from './look/HomeIconList'
import { IconsList } from './look/IconsList'
import { ShapeList } from './look/ShapeList'
import { CalendarPreview } from './preview/CalendarPreview'
import { PatternPreview } from './preview/PatternPreview'

const TABS = [
  { key: 'homeIcon', nameKey: 'setting.themePattern' },
  { key: 'icons', nameKey: 'setting.themeColor' },
  { key: 'shape', nameKey: 'setting.themeShape' },
  { key: 'content', nameKey: 'setting.themeContent' },
] as const

/** Personalisation: four pages of choices, each saved by its tap, under a preview that shows what it does. */
export function ThemeSetting({ navigation, route }: ScreenProps<'ThemeSetting'>) {
  const { t } = useTrans()
  const currentMemberKey = useCurrentMemberKey()
  const [tabKey, setTabKey] = useState(route.params?.initKey ?? 'homeIcon')
  // Looking at another member here does not make her the current one.
  const [chosenKey, setMemberKey] = useState(route.params?.memberKey || currentMemberKey)
  // A sign-in that ends only now gives her another key.
  const memberKey = useMember(chosenKey) ? chosenKey : currentMemberKey

  const pages = {
    homeIcon: <HomeIconList />,
    icons: <IconsList memberKey={memberKey} />,
    shape: <ShapeList memberKey={memberKey} />,
    content: <ThemeContentSetting memberKey={memberKey} onMemberChange={setMemberKey} />,
  }

  return (
    <View style={styles.screen}>
      <HeaderBar
        title={t('setting.personalizationSetting')}
        onBack={() => navigation.isFocused() && navigation.goBack()}
      />
      <View role="figure" aria-label={t('a11y.preview')} style={styles.preview}>
        {tabKey === 'homeIcon' ? <PatternPreview /> : <CalendarPreview memberKey={memberKey} />}
      </View>
      <SwiperPage
        items={TABS.map(({ key, nameKey }) => ({ key, name: t(nameKey) }))}
        initKey={tabKey}
        loadMinimal
        renderPage={({ key }) => <View style={BaseStyles.basePage}>{pages[key]}</View>}
        onSelectKeyChange={setTabKey}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: getColor('White') },
  preview: { ...BaseStyles.flexColumnCenter, height: 140 },
})
