import { ScrollView, StyleSheet, View } from 'react-native'

import { useService, useSetting } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { CornerTick } from '../parts/CornerTick'
import { WidgetStyles } from './WidgetStyles'

const OFFERED = WidgetStyles.filter(({ platform }) => !platform || platform === DeviceUtil.os)

/** On a tablet one preview would fill the window. */
const WIDEST = 420

export function WidgetSettingIndex() {
  const { t } = useTrans()
  const widget = useService('WidgetService')
  const showFailure = useFailureNotice()
  const width = Math.min(useLayout().screenWidth - 64, WIDEST)
  const { style: chosenId } = useSetting('widgetSetting')

  const choose = (style: number) =>
    void widget.updateSetting('widgetSetting', (stored) => ({ ...stored, style })).catch(showFailure)

  return (
    <ScrollView
      role="radiogroup"
      accessibilityLabel={t('titles.widgetSettingTitle')}
      style={BaseStyles.basePage}
      contentContainerStyle={styles.list}
    >
      {OFFERED.map(({ id, nameKey, preview }) => (
        <Touchable key={id} role="radio" checked={id === chosenId} activeOpacity={0.8} onPress={() => choose(id)}>
          <VeltoText style={styles.name}>{t(nameKey)}</VeltoText>
          <View>
            <MyImage source={preview} style={{ width, height: (width * 10) / 21 }} />
            {id === chosenId && <CornerTick size={28} />}
          </View>
        </Touchable>
      ))}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  list: { alignItems: 'center', gap: 24, paddingTop: 20, paddingBottom: 40 },
  name: { ...getFont('Font-14B-Black20'), marginBottom: 10, textAlign: 'left' },
})
