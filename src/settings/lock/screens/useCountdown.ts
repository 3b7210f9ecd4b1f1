import { useEffect, useState } from 'react'

/** What is left of `duration` since the mounting, by the clock, so it also runs down while the phone sleeps. */
export function useCountdown(duration: number): number {
  const [left, setLeft] = useState(duration)

  useEffect(() => {
    let end = Date.now() + duration
    const timer = setInterval(() => {
      // The phone may put back a clock that was fast. She must not wait for hours then.
      end = Math.min(end, Date.now() + duration)
      const rest = Math.max(0, end - Date.now())
      if (rest === 0) clearInterval(timer)
      setLeft(rest)
    }, 1000)
    return () => clearInterval(timer)
  }, [duration])

  return left
}
