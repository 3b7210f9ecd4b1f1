import { registerRootComponent } from 'expo'

// The bundler settles this condition, so each build holds only one of the two.
registerRootComponent(
  process.env.EXPO_PUBLIC_SHOWROOM === '1' ? require('./showroom/Showroom').Showroom : require('./App').App,
)
