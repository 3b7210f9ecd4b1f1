// A release silences its log. Here errors go on to the phone, where they fail the test.
const { error } = console
Object.defineProperty(console, 'error', { get: () => error, set: () => {} })
