let held: Promise<void> | undefined

/** The services ask the server as soon as the data is loaded. Sending that must not delay the first screen. */
export function holdRequests(): () => void {
  let release = () => {}
  held = new Promise((resolve) => (release = resolve))
  return () => void setTimeout(release)
}

export const heldFetch: typeof fetch = async (input, init) => {
  await held
  return fetch(input, init)
}
