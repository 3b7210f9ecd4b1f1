import { StackActions } from '@react-navigation/native'
import { useRef } from 'react'

import { useFailureNotice } from '../ui/dialogs/useFailureNotice'
import { useDispatchFromHere } from './useDispatchFromHere'

/**
 * For a page that closes after a write: one visit writes once, however often she taps. After a failure she may try
 * again.
 */
export function useWriteOnce() {
  const showFailure = useFailureNotice()
  const dispatch = useDispatchFromHere()
  const stage = useRef<'editing' | 'writing' | 'written'>('editing')

  function finishWith(write: () => Promise<unknown>, leave?: () => void) {
    if (stage.current !== 'editing') return
    stage.current = 'writing'
    write().then(
      () => {
        stage.current = 'written'
        if (leave) leave()
        else dispatch(StackActions.pop())
      },
      (error: unknown) => {
        stage.current = 'editing'
        showFailure(error)
      },
    )
  }

  return { finishWith, getStage: () => stage.current }
}
