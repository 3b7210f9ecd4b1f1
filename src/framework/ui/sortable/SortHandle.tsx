import { createContext, use, type ReactNode } from 'react'
import { View, type StyleProp, type ViewStyle } from 'react-native'
import { useSharedValue, type SharedValue } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import { press } from '@/platform/press'

import { useTrans } from '../../i18n/FrameworkI18n'
import { DragArea, type Drag } from '../touch/DragArea'

/** How a handle moves the row it stands in. */
export interface RowControl {
  /** How far the finger has moved since the lift. */
  travel: SharedValue<number>
  /** True from the lift of any row of the list until it has settled. */
  isHeld: SharedValue<boolean>
  lift: () => void
  move: (offset: number) => void
  drop: () => void
  step: (by: -1 | 1) => void
}

/** Null in the lifted copy of a row, whose handle is only a picture. */
export const RowControlContext = createContext<RowControl | null>(null)

interface SortHandleProps {
  /** The row's name, for screen readers and tests: "Reorder <name>". */
  name: string
  /** Lifts the row after a long press of this many milliseconds instead of at the touch. */
  holdMs?: number
  /** False leaves the children as plain content. */
  enabled?: boolean
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** The part of a `DraggableSortList` row by which it is dragged. Arrow keys and screen readers move it by one. */
export function SortHandle({ enabled = true, ...props }: SortHandleProps) {
  const row = use(RowControlContext)
  return row && enabled ? <ActiveHandle {...props} row={row} /> : <View style={props.style}>{props.children}</View>
}

function ActiveHandle({ name, holdMs, style, children, row }: SortHandleProps & { row: RowControl }) {
  const { t } = useTrans()
  const { travel, isHeld, lift, move, drop, step } = row
  // A second finger on another handle must not steer the row of the first.
  const isHolder = useSharedValue(false)

  const onDragStart = () => {
    'worklet'
    if (isHeld.get()) return
    isHeld.set(true)
    isHolder.set(true)
    travel.set(0)
    scheduleOnRN(lift)
  }

  const onDragMove = ({ offset }: Drag) => {
    'worklet'
    if (!isHolder.get()) return
    travel.set(offset)
    scheduleOnRN(move, offset)
  }

  const onDragEnd = () => {
    'worklet'
    if (!isHolder.get()) return
    isHolder.set(false)
    scheduleOnRN(drop)
  }

  return (
    <DragArea
      axis="y"
      claim={holdMs ?? 'touch'}
      onDragStart={onDragStart}
      onDragMove={onDragMove}
      onDragEnd={onDragEnd}
      accessible
      role="button"
      tabIndex={0}
      aria-label={`${t('a11y.reorder')} ${name}`}
      accessibilityActions={[
        { name: 'moveUp', label: t('a11y.moveUp') },
        { name: 'moveDown', label: t('a11y.moveDown') },
      ]}
      onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName === 'moveUp' ? -1 : 1)}
      {...press.arrowKeyProps('y', step)}
      style={style}
    >
      {children}
    </DragArea>
  )
}
