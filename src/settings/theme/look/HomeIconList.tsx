import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { type HomeIcon, HomeIconGroups } from '@/domain/home/homeIcons'
import { useSetting } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { CornerTick } from '../../parts/CornerTick'
import { Card, CARD_GAP, CardList } from '../parts/Card'
import { Grid } from '../parts/Grid'
import { useOpeningScroll } from '../parts/useOpeningScroll'
import { getPatternOffset, PATTERN_GROUP_EXTRA, PATTERN_ROW_HEIGHT } from './patternOffset'
import { useThemeChoice } from './useThemeChange'

export function HomeIconList() {
  const { t } = useTrans()
  const perRow = useLayout().screenWidth >= 400 ? 4 : 3
  const { homeIcon } = useSetting('theme')
  const choose = useThemeChoice('homeIcon')
  const [height, setHeight] = useState<number>()
  const list = useOpeningScroll(() => getPatternOffset(homeIcon, perRow, height ?? 0), height)

  return (
    <CardList
      ref={list}
      role="radiogroup"
      accessibilityLabel={t('setting.themePattern')}
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
    >
      {HomeIconGroups.map(({ key, nameKey, icons }) => (
        <Card key={key} style={styles.group}>
          <Grid
            items={icons}
            columns={perRow}
            renderItem={(pattern, index) => (
              <Touchable
                role="radio"
                label={`${t(nameKey)} ${index + 1}`}
                checked={pattern.key === homeIcon}
                style={styles.cell}
                onPress={() => choose(pattern.key)}
              >
                <Pattern pattern={pattern} ticked={pattern.key === homeIcon} />
              </Touchable>
            )}
          />
        </Card>
      ))}
    </CardList>
  )
}

function Pattern({ pattern: { icon, bg, fg }, ticked }: { pattern: HomeIcon; ticked: boolean }) {
  return (
    <View style={styles.pattern}>
      <MyImage source={getCommIcon('character-frame-outer')} style={styles.layer} />
      {icon ? (
        <MyImage source={icon} style={styles.single} />
      ) : (
        <>
          <MyImage source={bg} style={styles.layer} />
          <MyImage source={getCommIcon('character-frame-inner-low')} style={styles.layer} />
          <MyImage source={fg} style={styles.layer} />
        </>
      )}
      {ticked && <CornerTick size={20} />}
    </View>
  )
}

const SIZE = { width: 60, height: 60 }

const styles = StyleSheet.create({
  group: { paddingVertical: (PATTERN_GROUP_EXTRA - CARD_GAP) / 2 - BaseStyles.baseBoxWhite.borderWidth },
  cell: { ...BaseStyles.flexColumnCenter, height: PATTERN_ROW_HEIGHT },
  pattern: { ...BaseStyles.flexColumnCenter, ...SIZE },
  layer: { ...SIZE, position: 'absolute' },
  single: { width: 40, height: 40 },
})
