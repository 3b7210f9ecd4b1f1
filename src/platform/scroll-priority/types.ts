import type { ReactElement } from 'react'

/**
 * Stands around a scroll view that lies within a `DragArea`, such as a pager or a drawer. Once the scroll view follows
 * the finger, the area around it leaves that touch alone.
 */
export type ScrollPriority = (props: { children: ReactElement }) => ReactElement
