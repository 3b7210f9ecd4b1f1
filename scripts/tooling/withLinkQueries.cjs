const { withAndroidManifest, withInfoPlist } = require('expo/config-plugins')

const { markets, socialPackages, socialSchemes } = require('../../src/platform/links/declared.json')

const named = (name) => ({ $: { 'android:name': name } })
const viewing = (scheme) => ({
  action: [named('android.intent.action.VIEW')],
  data: [{ $: { 'android:scheme': scheme } }],
})

/** Both systems say that an application is not there, unless it was declared here. */
module.exports = (config) => withSchemes(withQueries(config))

const withQueries = (config) =>
  withAndroidManifest(config, (mod) => {
    const { manifest } = mod.modResults
    // Every store opens "market" links. So a store that is named only by an update offer is found too.
    const ours = {
      package: [...markets, ...socialPackages].map(named),
      intent: ['http', 'https', 'market', ...socialSchemes].map(viewing),
    }
    const isOurs = (query) => query.package?.[0]?.$['android:name'] === markets[0]
    manifest.queries = [...(manifest.queries ?? []).filter((query) => !isOurs(query)), ours]
    return mod
  })

const withSchemes = (config) =>
  withInfoPlist(config, (mod) => {
    const declared = mod.modResults.LSApplicationQueriesSchemes ?? []
    mod.modResults.LSApplicationQueriesSchemes = [...new Set([...declared, 'itms-apps', ...socialSchemes])]
    return mod
  })
