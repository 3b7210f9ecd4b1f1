import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getFont } from '@/resources/fonts'

const SPACING = 10
/** Of a broad capital, in font sizes. */
const SIGN_WIDTH = 0.85

interface InviteCodeProps {
  code: string
  size: number
  /** The width it has. A long code is drawn smaller, since one that is cut or broken cannot be typed in. */
  room: number
}

export function InviteCode({ code, size, room }: InviteCodeProps) {
  const scale = Math.min(1, room / (code.length * (size * SIGN_WIDTH + SPACING) + SPACING))
  const letterSpacing = SPACING * scale
  // The last sign is followed by a space too, which the padding balances.
  const look = { fontSize: size * scale, letterSpacing, paddingLeft: letterSpacing, lineHeight: 52, color: '#3C485B' }
  return (
    <VeltoText allowFontScaling={false} style={[getFont('Font-38B-Black20'), look]}>
      {code}
    </VeltoText>
  )
}
