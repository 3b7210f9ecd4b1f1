/*
 * Turns the server's answers into dialogs. An update offer lives in this component's state, while
 * a move to a new application goes through the service into `newAppMove` and is read back from
 * there.
 */
import { useEffect, useState } from 'react'

import { useRunning, useService } from '@/framework/store/hooks'
import { Prompt } from '@/framework/ui/overlay/Prompt'
import { log } from '@/framework/util/log'

import type { AppUpdateService } from './AppUpdateService'
import { NewAppWizard } from './NewAppWizard'
import type { UpdateOffer } from './offers'
import { UpdateDialog } from './UpdateDialog'

/** Asks the server once each time it is mounted: for an update, and if there is none, for a new application. */
export function AppUpdateChecker() {
  const updates = useService('AppUpdateService')
  const [offer, setOffer] = useState<UpdateOffer>()
  const move = useRunning('newAppMove')

  useEffect(() => void check(updates).then(setOffer), [updates])

  return (
    <Prompt>
      {offer && <UpdateDialog offer={offer} />}
      {move && <NewAppWizard {...move} />}
    </Prompt>
  )
}

async function check(updates: AppUpdateService): Promise<UpdateOffer | undefined> {
  // With a move already open nothing is asked, so mounting again leaves the wizard at its step.
  if (updates.isMoveOpen()) return undefined
  const offer = await updates.checkAppUpdate().catch(asNoAnswer)
  if (offer) return offer
  const newApp = await updates.checkNewAppInfo().catch(asNoAnswer)
  // A move may have opened during the two requests, and showing 'offer' now would throw it back to
  // the start.
  if (newApp && !updates.isMoveOpen()) updates.showMoveStep(newApp, 'offer')
  return undefined
}

function asNoAnswer(): undefined {
  log.debug('an update check got no answer')
}
