import { type Fake, quiet } from '../native/Fake'

/** What the screen reader was asked to say. */
export const announced = (): string[] => []

export default (({ keep }) => {
  const say = (text: string) => keep(announced).push(text)
  const reader = quiet({ announceForAccessibility: say, announceForAccessibilityWithOptions: say })
  return { AccessibilityInfo: reader, AccessibilityManager: reader }
}) satisfies Fake
