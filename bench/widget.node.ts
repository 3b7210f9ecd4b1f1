import { test } from 'vitest'

import { startTestApp } from '@/shell/testing/startTestApp'
import { tenYears } from '@/shell/testing/tenYears'

import { medianTimes, report } from './harness/figures'

test.each(['period', 'health'] as const)('feeding the widget in %s mode', async (mode) => {
  const app = await startTestApp({ history: { ...tenYears(), mode } })
  const { refresh } = await medianTimes({ refresh: () => app.WidgetService.updateData() })
  report({ name: `Building the widget's payload from ten years, ${mode} mode`, value: refresh, unit: 'ms' })
})
