import { StyleSheet, View } from 'react-native'
import { Path } from 'react-native-svg'

import { KnownLang } from '@/framework/constants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import type { Box } from '../shapes'
import { AXIS_WIDTH, type ChartLayout, scaleMarkY } from './ChartLayout'
import { cutLine, spreadLabels } from './labels'

export interface ChartMarkLine {
  value: number
  lineColor: string
  fontColor: string
  label: string
}

interface MarkProps {
  markLines: readonly ChartMarkLine[]
  layout: ChartLayout
}

/** Two lines of text. */
const LABEL_HEIGHT = 22

/** The averages and targets across one page, as SVG elements. They scroll with the figures, to leave gaps for them. */
export function MarkLines({ markLines, layout, ...page }: MarkProps & { left: number; right: number; labels: Box[] }) {
  return markLines.map(({ value, label, lineColor }) => {
    const y = scaleMarkY(layout, value)
    const stretches = cutLine(y, page.left, page.right, page.labels).map(([from, to]) => `M${from} ${y}H${to}`)
    return <Path key={label} d={stretches.join('')} stroke={lineColor} strokeOpacity={0.7} />
  })
}

/** The names of the lines, which stand still right of the columns. */
export function MarkLabels({ markLines, layout }: MarkProps) {
  const { language } = useTrans()
  // Her average cycle usually lies right on the ideal one.
  const centres = spreadLabels(
    markLines.map(({ value }) => scaleMarkY(layout, value)),
    LABEL_HEIGHT,
  )
  const box = { left: AXIS_WIDTH + layout.listWidth + 2, width: language === KnownLang.en ? 36 : 22 }

  return markLines.map(({ label, fontColor }, index) => (
    <View key={label} aria-hidden style={[styles.labelBox, box, { top: centres[index] }]}>
      <VeltoText allowFontScaling={false} style={[styles.label, { color: fontColor }]}>
        {label}
      </VeltoText>
    </View>
  ))
}

const styles = StyleSheet.create({
  labelBox: {
    position: 'absolute',
    height: 2 * LABEL_HEIGHT,
    marginTop: -LABEL_HEIGHT,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  label: { ...getFont('Font-8B-Pink40'), lineHeight: 10 },
})
