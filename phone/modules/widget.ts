import type { Fake } from '../native/Fake'

/** A build has no widget until its native part is added. */
export default (() => ({ WidgetSharedStore: null, RNWidgetCenter: null })) satisfies Fake
