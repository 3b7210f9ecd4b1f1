import type { TextStyle, ViewStyle } from 'react-native'

import { getBaseColor } from './colors'
import { FontFaces } from './fontFaces'

const box = { borderWidth: 1, borderColor: getBaseColor('Gray-15'), borderRadius: 19 }

/** Plain records, so that they can stand in a style list or be spread into a style sheet. */
export const BaseStyles = {
  flexRow: { flexDirection: 'row' },
  flexRowCenter: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center' },
  flexRowLeft: { flexDirection: 'row', justifyContent: 'flex-start', alignItems: 'center' },
  flexRowRight: { flexDirection: 'row', justifyContent: 'flex-end', alignItems: 'center' },
  flexRowAdjust: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  flexRowTop: { flexDirection: 'row', justifyContent: 'center', alignItems: 'flex-start' },
  flexRowBottom: { flexDirection: 'row', justifyContent: 'center', alignItems: 'flex-end' },
  flexColumnCenter: { flexDirection: 'column', justifyContent: 'center', alignItems: 'center' },
  flexColumnAdjust: { flexDirection: 'column', justifyContent: 'space-between', alignItems: 'center' },
  flexColumnLeft: { flexDirection: 'column', justifyContent: 'center', alignItems: 'flex-start' },
  flexColumnRight: { flexDirection: 'column', justifyContent: 'center', alignItems: 'flex-end' },
  flexColumnTop: { flexDirection: 'column', justifyContent: 'flex-start', alignItems: 'center' },
  flexColumnBottom: { flexDirection: 'column', justifyContent: 'flex-end', alignItems: 'center' },
  ...FontFaces,
  shadowBox: { borderRadius: 2, backgroundColor: getBaseColor('White'), boxShadow: '0 0 10px #EFEFEF' },
  /** Makes a menu or a lifted row stand out from what lies below it. */
  floatingBox: { boxShadow: '0 4px 16px rgba(31,48,72,0.12)' },
  basePage: { flex: 1, position: 'relative', backgroundColor: getBaseColor('Gray-08') },
  baseBoxWhite: { ...box, backgroundColor: getBaseColor('White') },
  baseBoxGray: { ...box, backgroundColor: getBaseColor('Gray-05') },
} as const satisfies Record<string, ViewStyle | TextStyle>
