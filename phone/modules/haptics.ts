/*
 * Notes the kind of each haptic effect, under the function names of the system.
 */
import { expoModule, type Fake } from '../native/Fake'

export const felt = (): string[] => []

export default (({ os, keep }) => {
  // A call without a kind is noted as "selection".
  const feel = async (kind = 'selection') => void keep(felt).push(kind)
  return {
    ExpoHaptics: expoModule(os === 'ios' ? { impactAsync: feel, selectionAsync: feel } : { performHapticsAsync: feel }),
  }
}) satisfies Fake
