import { AppManifest } from '@/framework/config'
import { host } from '@/platform/host'

// The bundler settles this condition, so each build holds only one of the two.
host.start(AppManifest.name, () =>
  process.env.EXPO_PUBLIC_SHOWROOM === '1' ? require('./showroom/Showroom').Showroom : require('./root/App').App,
)
