import { type Fake, quiet } from '../native/Fake'
import type { Props } from '../screen/ViewTree'

/** The native half of the gesture library, as far as it keeps each gesture's settings. `Finger` recognises them. */
export default (({ screen: { gestures } }) => ({
  RNGestureHandlerModule: quiet({
    installUIRuntimeBindings: () => true,
    setGestureHandlerConfig: (tag: number, config: Props) => gestures.set(tag, config),
    dropGestureHandler: (tag: number) => gestures.delete(tag),
  }),
})) satisfies Fake
