/*
 * Shows small display controls side by side, with values chosen at their edges. Only the spinner
 * has state, switched by the button beside it; the other specimens are fixed.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { Avatar } from '@/framework/ui/avatar/Avatar'
import { Badge } from '@/framework/ui/badge/Badge'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { getColor } from '@/resources/colors'

import { DemoButton, Shelf, Specimen } from '../Specimen'

export function BadgesSection() {
  const [isLoading, setLoading] = useState(true)
  // The badge gets no number, zero, and both sides of the step from two digits to three. The
  // avatar names include one that begins with an emoji joined from several code points, which
  // cutting after the first would break.
  return (
    <Shelf>
      <Specimen title="Badge" row>
        {[null, 0, 5, 99, 100].map((number) => (
          <View key={String(number)} style={styles.tile}>
            <Badge number={number} />
          </View>
        ))}
      </Specimen>
      <Specimen title="Avatar" row>
        <Avatar name="Anna" size={60} />
        <Avatar name="Ben" isMale />
        <Avatar name="小雨" />
        <Avatar name="👩‍👧 Mum" />
        <Avatar name="Lost" uri="/no-such-picture.png" />
        <Avatar name="Anna" showName={false} />
        <Avatar name="Ben" isMale isShared showName={false} />
      </Specimen>
      <Specimen title="RoundTick" row>
        <RoundTick ticked={false} />
        <RoundTick ticked />
        <RoundTick ticked color="pink" />
      </Specimen>
      <Specimen title="LoadingSpinner" row>
        <DemoButton title={isLoading ? 'Stop' : 'Start'} onPress={() => setLoading(!isLoading)} />
        <LoadingSpinner visible={isLoading} />
      </Specimen>
    </Shelf>
  )
}

/**
 * The grey square keeps its place and stays visible even where a badge draws nothing.
 */
const styles = StyleSheet.create({
  tile: { width: 32, height: 32, marginRight: 8, borderRadius: 8, backgroundColor: getColor('Gray-20') },
})
