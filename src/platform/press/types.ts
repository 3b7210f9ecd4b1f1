/** What a pressable view needs to behave alike under a finger, a mouse and a keyboard. */
export interface Press {
  /** False where the view ignores `hitSlop`. */
  readonly hasHitSlop: boolean
  /** Further properties for a pressable view of that role. */
  propsFor(role: string, activate: () => void): object
}
