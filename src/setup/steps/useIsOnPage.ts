import { useNavigation } from '@react-navigation/native'
import { useEffect, useRef } from 'react'

/** For an answer that has been waited for: when she has left the page meanwhile, it must move nothing. */
export function useIsOnPage(): () => boolean {
  const navigation = useNavigation()
  const isMounted = useRef(false)
  useEffect(() => {
    isMounted.current = true
    return () => void (isMounted.current = false)
  }, [])
  return () => isMounted.current && navigation.isFocused()
}
