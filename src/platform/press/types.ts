/** What a pressable view needs to behave alike under a finger, a mouse and a keyboard. */
export interface Press {
  /** False where the view ignores `hitSlop`. */
  readonly hasHitSlop: boolean
  /** Further properties for a pressable view of that role. */
  propsFor(role: string, activate: () => void): object
  /** Properties that report the arrow keys of one axis: −1 for left or up, 1 for right or down. */
  arrowKeyProps(axis: 'x' | 'y', onStep: (step: -1 | 1) => void): object
}
