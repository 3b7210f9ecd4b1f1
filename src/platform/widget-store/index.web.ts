import { Asset } from 'expo-asset'

import { keyValueStore } from '../key-value'
import { createWidgetStandIn } from './standIn'
import type { WidgetStore } from './types'

export const widgetStore: WidgetStore = createWidgetStandIn(keyValueStore, (picture) => Asset.fromModule(picture).uri)
