import { useRef, useState } from 'react'

import { dayOf } from '@/engine/cycle/days'
import type { ApiUsage } from '@/framework/server/wire'
import { useService } from '@/framework/store/hooks'
import { log } from '@/framework/util/log'
import { isNumber } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'
import { photos } from '@/platform/photos'

import { failUnopened } from '../failureText'
import { normalizeRecognizedPeriods, type RecognizedPeriod } from '../recognizedPeriods'

/** Today's recognitions. */
export interface Usage {
  used: number
  total: number
}

const QUOTA_KEY = 'tessamoor_llm_image'
/** A slow server does not keep her from her photos: its numbers are shown when they come. */
const QUOTA_WAIT_MS = 1000
const JPEG = { maxWidth: 2500, maxHeight: 4000, quality: 0.7 }

/** Lets the server read a photo, and keeps the last known numbers of her daily quota. */
export function useRecognition(memberKey: string | undefined) {
  const server = useService('ServerService')
  const periods = useService('PeriodService')
  const [usage, setUsage] = useState<Usage>({ used: 0, total: 30 })
  const [isRunning, setRunning] = useState(false)
  const isBusy = useRef(false)
  const recognitions = useRef(0)

  function noteUsage(answer: Partial<ApiUsage> | null | undefined) {
    const { usageCount, limitCount } = answer ?? {}
    setUsage(({ used, total }) => ({
      used: isNumber(usageCount) ? usageCount : used,
      total: isNumber(limitCount) ? limitCount : total,
    }))
  }

  async function readUsage() {
    const before = recognitions.current
    const answer = await server.userAPILimit(QUOTA_KEY)
    // A recognition that overtook this answer has brought newer numbers.
    if (recognitions.current === before) noteUsage(answer)
  }

  async function refreshUsage(): Promise<void> {
    const reading = readUsage().catch(() => log.error('the recognition quota could not be read'))
    await Promise.race([reading, Utils.sleep(QUOTA_WAIT_MS)])
  }

  async function send(uri: string) {
    const jpeg = await photos.toJpeg(uri, JPEG).catch(failUnopened)
    const answer = await server.image2Records('month', jpeg)
    recognitions.current += 1
    noteUsage(answer)
    const limits = { today: dayOf(Date.now()), maxDays: periods.getMaxImportDays(memberKey) }
    return normalizeRecognizedPeriods(answer, periods.getPeriods(memberKey), limits)
  }

  /** Answers nothing while another runs. */
  async function recognize(uri: string): Promise<RecognizedPeriod[] | undefined> {
    if (isBusy.current) return undefined
    isBusy.current = true
    setRunning(true)
    return send(uri).finally(() => {
      isBusy.current = false
      setRunning(false)
    })
  }

  return { usage, refreshUsage, isRunning, recognize }
}
