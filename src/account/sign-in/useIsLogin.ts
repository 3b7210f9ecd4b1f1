import { useRead } from '@/framework/store/hooks'

export const useIsLogin = (): boolean => useRead((app) => app.LoginService.isLogin())
