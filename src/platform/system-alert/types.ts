export interface SystemAlertButton {
  text: string
  onPress?: () => void
}

export interface SystemAlert {
  /** The system's own box, above all of the application. Only a button closes it. */
  show(title: string, message: string, buttons: readonly SystemAlertButton[]): void
}
