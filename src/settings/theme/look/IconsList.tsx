import { StyleSheet } from 'react-native'

import type { RecordMode } from '@/domain/members/RecordMode'
import { getRecordModeTheme, getRecordModeThemeValue, updateRecordModeTheme } from '@/domain/theme/recordModeTheme'
import { type Theme, Themes } from '@/domain/theme/Theme'
import type { ThemeCateKey } from '@/domain/theme/themeCategories'
import { getDefaultTheme, type ThemeConfig } from '@/domain/theme/ThemeConfig'
import { useMemberSetting } from '@/engine/members/memberHooks'
import { useRead } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { CornerTick } from '../../parts/CornerTick'
import { Card, CardList, CardTitle } from '../parts/Card'
import { Grid } from '../parts/Grid'
import { SampleDay } from '../parts/SampleDay'
import { getCategorySample, getColorCategories } from './samples'
import { useThemeChange } from './useThemeChange'

/** The colours of every mode, not only of the one she is looking at. */
function withDefaultColors(theme: ThemeConfig): ThemeConfig {
  const { icons, modeIcons } = getDefaultTheme()
  return { ...theme, icons, modeIcons }
}

export function IconsList({ memberKey }: { memberKey: string }) {
  const { t } = useTrans()
  const setting = useMemberSetting(memberKey)
  const changeTheme = useThemeChange()

  return (
    <>
      <CardList>
        {getColorCategories(setting).map(({ key, nameKey }) => (
          <Category key={key} cateKey={key} nameKey={nameKey} mode={setting.recordMode} />
        ))}
      </CardList>
      <BottomBtn title={t('setting.resetToDefault')} onPress={() => changeTheme(withDefaultColors)} />
    </>
  )
}

/** Reads its own colour, so that a tap draws one card again and not all of them. */
function Category({ cateKey, nameKey, mode }: { cateKey: ThemeCateKey; nameKey: TextKey; mode: RecordMode }) {
  const { t } = useTrans()
  const changeTheme = useThemeChange()
  const { shape, current } = useRead((app) => {
    const colors = getRecordModeTheme(app.PeriodService.getSetting('theme'), mode)
    return { shape: colors.shape, current: getRecordModeThemeValue(colors, cateKey) }
  })

  const choose = (color: Theme) => changeTheme((theme) => updateRecordModeTheme(theme, mode, cateKey, color))

  return (
    <Card role="radiogroup" aria-label={t(nameKey)} style={styles.card}>
      <CardTitle>{t(nameKey)}</CardTitle>
      <Grid
        items={Themes}
        columns={5}
        renderItem={(color, index) => (
          <Touchable
            role="radio"
            label={t(`a11y.color_${color}`)}
            checked={color === current}
            style={styles.cell}
            onPress={() => choose(color)}
          >
            <SampleDay {...getCategorySample(cateKey, shape, color, index + 1)}>
              {color === current && <CornerTick />}
            </SampleDay>
          </Touchable>
        )}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: 4, paddingBottom: 12 },
  cell: { ...BaseStyles.flexColumnCenter, height: 46 },
})
