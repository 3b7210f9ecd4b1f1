/*
 * Searches each system's finished bundle for worklets that use a plain function.
 */
import { readFileSync } from 'node:fs'

import { expect, test } from 'vitest'

import { bundleFile, SYSTEMS } from './bundle/build'
import { findPlainCalls } from './bundle/plainCalls'

test.for(SYSTEMS)('%s: a worklet uses no plain function, also where no test comes', (os) => {
  const uses = findPlainCalls(readFileSync(bundleFile(os), 'utf8'))
  // The library's own controls, which run on the script's thread.
  const ours = uses.filter((use) => !use.startsWith('reactNativeGestureHandler_'))
  // The planted use must be found, since an empty list could also come from a search that no
  // longer works.
  expect(ours).toEqual(['_temp_PlantedTsx1 uses half'])
})
