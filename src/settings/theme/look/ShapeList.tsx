import { StyleSheet, View } from 'react-native'

import { ThemeShapes } from '@/domain/theme/Theme'
import { useMemberSetting } from '@/engine/members/memberHooks'
import { useSetting } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getThemeIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { Card, CardList, CardTitle } from '../parts/Card'
import { SampleDay } from '../parts/SampleDay'
import { getShapeSamples, type ShapeSample } from './samples'
import { useThemeChoice } from './useThemeChange'

export function ShapeList({ memberKey }: { memberKey: string }) {
  const { t } = useTrans()
  const theme = useSetting('theme')
  const { recordMode } = useMemberSetting(memberKey)
  const choose = useThemeChoice('shape')

  return (
    <CardList role="radiogroup" accessibilityLabel={t('setting.themeShape')}>
      {ThemeShapes.map(({ key, nameKey }) => (
        <Touchable key={key} role="radio" checked={key === theme.shape} activeOpacity={0.8} onPress={() => choose(key)}>
          <Card style={styles.card}>
            <View style={BaseStyles.flexRowAdjust}>
              <CardTitle>{t(nameKey)}</CardTitle>
              <RoundTick ticked={key === theme.shape} />
            </View>
            <View style={BaseStyles.flexRowAdjust}>
              {getShapeSamples(theme, recordMode, key).map((sample, index) => (
                <Day key={index} {...sample} />
              ))}
            </View>
          </Card>
        </Touchable>
      ))}
    </CardList>
  )
}

function Day({ hasEvent, heart, ...sample }: ShapeSample) {
  return (
    <SampleDay {...sample}>
      {hasEvent && <View style={styles.dot} />}
      {heart && <MyImage source={getThemeIcon(heart, '@heart-edge')} style={styles.heart} />}
    </SampleDay>
  )
}

const styles = StyleSheet.create({
  card: { gap: 16, paddingBottom: 20 },
  dot: { position: 'absolute', bottom: 5, width: 3, height: 3, borderRadius: 1.5, backgroundColor: getColor('White') },
  heart: { position: 'absolute', top: -4, right: -5, width: 8, height: 8 },
})
