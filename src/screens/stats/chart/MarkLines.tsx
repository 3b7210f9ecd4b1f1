import { Fragment } from 'react'
import { StyleSheet, View } from 'react-native'

import { KnownLang } from '@/framework/constants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { AXIS_WIDTH, type ChartLayout, scaleY } from './ChartLayout'
import { spreadLabels } from './labels'

export interface ChartMarkLine {
  value: number
  lineColor: string
  fontColor: string
  label: string
}

/** Two lines of text. */
const LABEL_HEIGHT = 22

/** The averages and targets across the plot. One beyond the axis is left to the legend. */
export function MarkLines({ markLines, layout }: { markLines: readonly ChartMarkLine[]; layout: ChartLayout }) {
  const { language } = useTrans()
  const shown = markLines.filter(({ value }) => layout.minValue <= value && value <= layout.maxValue)
  const heights = shown.map(({ value }) => scaleY(layout, value))
  // Her average cycle usually lies right on the ideal one.
  const centres = spreadLabels(heights, LABEL_HEIGHT)
  const labelBox = { left: layout.listWidth + 2, width: language === KnownLang.en ? 36 : 22 }

  return (
    <View aria-hidden style={styles.layer}>
      {shown.map(({ label, lineColor, fontColor }, index) => (
        <Fragment key={label}>
          <View style={[styles.line, { top: heights[index], width: labelBox.left, backgroundColor: lineColor }]} />
          <View style={[styles.labelBox, labelBox, { top: centres[index] }]}>
            <VeltoText allowFontScaling={false} style={[styles.label, { color: fontColor }]}>
              {label}
            </VeltoText>
          </View>
        </Fragment>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', left: AXIS_WIDTH, right: 0, insetBlock: 0, pointerEvents: 'none' },
  line: { position: 'absolute', left: 0, height: 1, marginTop: -0.5, opacity: 0.7 },
  labelBox: { position: 'absolute', height: 2 * LABEL_HEIGHT, marginTop: -LABEL_HEIGHT, justifyContent: 'center' },
  label: { ...getFont('Font-8B-Pink40'), lineHeight: 10, backgroundColor: getColor('White') },
})
