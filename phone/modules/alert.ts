import { type Fake, withConstants } from '../native/Fake'

export const alerts = (): { title: string; message: string }[] => []

export default (({ keep }) => {
  const show = ({ title, message }: ReturnType<typeof alerts>[number]) => keep(alerts).push({ title, message })
  return { DialogManagerAndroid: withConstants({}, { showAlert: show }), AlertManager: { alertWithArgs: show } }
}) satisfies Fake
