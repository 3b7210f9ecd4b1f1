import { type Fake, quiet } from '../native/Fake'
import type { Props } from '../screen/ViewTree'

/** The native half of the gesture library, as far as it keeps each gesture's settings. `Finger` recognises them. */
export default (({ screen: { gestures } }) => ({
  RNGestureHandlerModule: quiet({
    installUIRuntimeBindings: () => true,
    createGestureHandler: (kind: string, tag: number) => gestures.set(tag, { kind }),
    setGestureHandlerConfig: (tag: number, config: Props) => {
      const { kind, blocksHandlers } = gestures.get(tag) ?? {}
      gestures.set(tag, { kind, blocksHandlers, ...config })
    },
    configureRelations: (tag: number, { blocksHandlers }: Props) =>
      gestures.set(tag, { ...gestures.get(tag), blocksHandlers }),
    dropGestureHandler: (tag: number) => gestures.delete(tag),
  }),
})) satisfies Fake
