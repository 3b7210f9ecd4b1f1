/** The browser build finds its server where it came from. A phone must be told. */
const NEEDED = ['EXPO_PUBLIC_SERVER_BASE_URL', 'EXPO_PUBLIC_REQUEST_SIGN_KEY']

/** Ends a release build for phones that could not reach its server. */
exports.checkReleaseSettings = ({ dev, platform }) => {
  const missing = NEEDED.filter((name) => !process.env[name])
  if (dev || platform === 'web' || missing.length === 0) return
  throw new Error(`A release for phones needs ${missing.join(' and ')}. See docs/release.md.`)
}
