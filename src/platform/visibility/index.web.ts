export const concealed = { visibility: 'hidden' }

export const clipped = { overflow: 'clip' }

export const ownLayer = { willChange: 'transform, opacity' }
