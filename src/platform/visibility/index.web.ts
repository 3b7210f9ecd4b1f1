export const concealed = { visibility: 'hidden' }

export const dormant = { ...concealed, contentVisibility: 'hidden' }

export const clipped = { overflow: 'clip' }

export const ownLayer = { willChange: 'transform, opacity' }

export const detachesCoveredScreens = false
