import { useNavigation } from '@react-navigation/native'
import { useEffect, useRef } from 'react'

/** Call the result after waiting for an answer. If she has left the page meanwhile, the answer must not move her on. */
export function useIsOnPage(): () => boolean {
  const navigation = useNavigation()
  const isMounted = useRef(false)
  useEffect(() => {
    isMounted.current = true
    return () => void (isMounted.current = false)
  }, [])
  return () => isMounted.current && navigation.isFocused()
}
