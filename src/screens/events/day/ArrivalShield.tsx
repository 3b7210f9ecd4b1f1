import { useIsFocused } from '@react-navigation/native'
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

const ARRIVAL_MS = 300

/**
 * Covers the screen while it slides into view. Here one tap writes a record, so the second half of a double tap on the
 * button that led here must not land on an item.
 */
export function ArrivalShield() {
  const isFocused = useIsFocused()
  const [isArriving, setArriving] = useState(true)

  useEffect(() => {
    const timer = setTimeout(() => setArriving(!isFocused), isFocused ? ARRIVAL_MS : 0)
    return () => clearTimeout(timer)
  }, [isFocused])

  return isArriving ? <View collapsable={false} style={StyleSheet.absoluteFill} /> : null
}
