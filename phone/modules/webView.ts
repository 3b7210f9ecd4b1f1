/*
 * Provides a web view module whose functions do nothing.
 */
import { type Fake, quiet } from '../native/Fake'

export default (() => ({ RNCWebViewModule: quiet() })) satisfies Fake
