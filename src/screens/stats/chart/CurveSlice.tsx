import { StyleSheet, Text } from 'react-native'
import Svg, { Path } from 'react-native-svg'

import { getCurvePath } from '@/framework/charts/curve'
import { getLatinFace } from '@/framework/ui/text/VeltoText'
import { getFont } from '@/resources/fonts'

import { circle } from '../shapes'
import type { ChartLayout } from './ChartLayout'
import { type Curve, sliceCurve } from './curves'

const DOT_RADIUS = 3
const LABEL_WIDTH = 80
const LABEL_HEIGHT = 16

/**
 * What lies of a curve inside one column. The neighbouring dots are drawn too and cut off by the surface, so the
 * slices join without a break.
 */
export function CurveSlice({ curve, index, layout }: { curve: Curve; index: number; layout: ChartLayout }) {
  const { own, around } = sliceCurve(curve, index)
  const left = index * layout.dayWidth
  // The dot of a reading near midnight reaches over the column's edge, and the outermost have no neighbour to draw that.
  const before = index === 0 ? DOT_RADIUS : 0
  const after = index === curve.starts.length - 2 ? DOT_RADIUS : 0
  const dots = around.map(({ x, y }) => ({ x: x - left + before, y }))
  return (
    <>
      <Svg
        width={before + layout.dayWidth + after}
        height={layout.chartHeight}
        style={[styles.surface, { left: -before }]}
      >
        <Path d={getCurvePath(dots)} stroke={curve.color} strokeWidth={1.5} fill="none" />
        <Path d={dots.map(({ x, y }) => circle(x, y, DOT_RADIUS)).join('')} fill={curve.color} />
      </Svg>
      {own.map(
        ({ label, valueStr }, key) =>
          label && (
            <Text
              allowFontScaling={false}
              key={key}
              style={[styles.label, { left: label.x - left, top: label.y, fontSize: curve.fontSize }]}
            >
              {valueStr}
            </Text>
          ),
      )}
    </>
  )
}

const styles = StyleSheet.create({
  surface: { position: 'absolute', top: 0 },
  label: {
    ...getLatinFace(getFont('Font-12N-Gray60')),
    position: 'absolute',
    width: LABEL_WIDTH,
    marginLeft: -LABEL_WIDTH / 2,
    marginTop: -LABEL_HEIGHT / 2,
    lineHeight: LABEL_HEIGHT,
  },
})
