import type { PageInfo } from '@/framework/navigation/pages'

/** Every screen of the stack. A feature declares the parameters of its routes in `RouteParams`. */
export const appPages: PageInfo[] = []
