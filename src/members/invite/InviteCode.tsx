import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getFont } from '@/resources/fonts'

const SPACING = 10

/** The greatest width of a letter, in font sizes. */
const widthOf = (sign: string) => ('MW'.includes(sign) ? 1.12 : 0.78)

interface InviteCodeProps {
  code: string
  size: number
  /** The width it has. A long code is drawn smaller, since one that is cut or broken cannot be typed in. */
  room: number
}

export function InviteCode({ code, size, room }: InviteCodeProps) {
  const fullWidth = Array.from(code).reduce((sum, sign) => sum + size * widthOf(sign) + SPACING, SPACING)
  const scale = Math.min(1, room / fullWidth)
  const letterSpacing = SPACING * scale
  // The spacing also follows the last letter. The padding balances it.
  const look = { fontSize: size * scale, letterSpacing, paddingLeft: letterSpacing, lineHeight: 52, color: '#3C485B' }
  return (
    <VeltoText allowFontScaling={false} style={[getFont('Font-38B-Black20'), look]}>
      {code}
    </VeltoText>
  )
}
