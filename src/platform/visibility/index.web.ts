export const concealed = { visibility: 'hidden' }
