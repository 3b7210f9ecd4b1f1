import { useEffect, useState } from 'react'

/** What is left of `duration` since the mounting, by the clock, so it also runs down while the phone sleeps. */
export function useCountdown(duration: number): number {
  const [end] = useState(() => Date.now() + duration)
  const [left, setLeft] = useState(duration)

  useEffect(() => {
    const timer = setInterval(() => {
      const rest = Math.max(0, end - Date.now())
      if (rest === 0) clearInterval(timer)
      setLeft(rest)
    }, 1000)
    return () => clearInterval(timer)
  }, [end])

  return left
}
