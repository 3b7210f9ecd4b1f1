export type HapticStrength = 'light' | 'medium' | 'heavy'

export interface Haptics {
  impact(strength: HapticStrength): Promise<void>
  /** The fine tick of a turning wheel. */
  tick(): Promise<void>
}
