import { type ReactNode, useEffect } from 'react'
import { Image, Pressable, ScrollView, Text, TextInput, View, type ViewStyle } from 'react-native'
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated'

const Button = ({ style }: { style?: object }) => (
  <Pressable role="button" aria-label="Go" style={[{ height: 40 }, style as ViewStyle]} />
)
const header = <View testID="header" style={{ position: 'absolute', width: '100%', height: 90 }} />

const half = (value: number) => value / 2
function Fading() {
  return <Animated.View style={useAnimatedStyle(() => ({ opacity: half(1) }))} />
}

function ReadBack() {
  const turns = useSharedValue(0)
  const turn = () => turns.set(1)
  useEffect(() => {
    turn()
    if (turns.get() === 1) turn()
  })
  return null
}

function DrawnFrom() {
  const turns = useSharedValue(0)
  return <Text>{turns.get()}</Text>
}

/** Faults that a browser forgives, by which the checks themselves are tested. */
const PLANTED = {
  sound: (
    <ScrollView contentContainerStyle={{ paddingVertical: 900 }}>
      <Button />
    </ScrollView>
  ),
  shareOfNothing: (
    <View>
      <View style={{ flex: 1 }}>
        <Button style={{ marginTop: 100 }} />
      </View>
    </View>
  ),
  strayText: <View>Hello</View>,
  squeezedText: <Text style={{ height: 0 }}>Hello</Text>,
  lowField: <TextInput aria-label="Name" style={{ marginTop: 100, height: 20, fontSize: 30 }} />,
  silentPicture: <Image aria-label="Rabbit" source={{ uri: 'file:///a.png', width: 40, height: 40 }} />,
  lostName: <ScrollView aria-label="Days" />,
  nameless: <Pressable role="checkbox" aria-labelledby="sentence" style={{ marginTop: 100, height: 40 }} />,
  browserStyle: <Button style={{ marginTop: 100, whiteSpace: 'nowrap' }} />,
  browserLength: <Button style={{ marginTop: 100, width: '10em' }} />,
  underStatusBar: <Button />,
  underHeader: (
    <>
      <Button style={{ marginTop: 50 }} />
      {header}
    </>
  ),
  underNavigationBar: (
    <ScrollView contentContainerStyle={{ paddingTop: 900 }}>
      <Button />
    </ScrollView>
  ),
  noWorklet: <Fading />,
  readBack: <ReadBack />,
  drawnFrom: <DrawnFrom />,
} satisfies Record<string, ReactNode>

export type PlantedFault = keyof typeof PLANTED

export const Planted = ({ fault }: { fault: PlantedFault }) => <View style={{ flex: 1 }}>{PLANTED[fault]}</View>
