import type { PageInfo } from '@/framework/navigation/pages'

/** Every screen of the stack. The parameters of each route stand in `routeParams.ts`. */
export const appPages: PageInfo[] = []
