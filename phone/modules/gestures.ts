import { type Fake, quiet } from '../native/Fake'
import type { Props } from '../screen/ViewTree'

/** The native half of the gesture library, as far as it keeps each gesture's settings. `Finger` recognises them. */
export default (({ screen: { gestures } }) => ({
  RNGestureHandlerModule: quiet({
    installUIRuntimeBindings: () => true,
    createGestureHandler: (kind: string, tag: number) => gestures.set(tag, { kind }),
    setGestureHandlerConfig: (tag: number, config: Props) =>
      gestures.set(tag, { kind: gestures.get(tag)?.kind, ...config }),
    dropGestureHandler: (tag: number) => gestures.delete(tag),
  }),
})) satisfies Fake
