/*
 * Feeds small components to the drawn-reads rule: those that call a service later or through
 * useRead must pass, and those that call it while drawing must give exactly one report each.
 */
import { RuleTester } from 'oxlint/plugins-dev'
import { describe, it } from 'vitest'

import { drawnReads } from './drawnReads.ts'

// RuleTester registers its cases through these two, so they must be set before run is called.
Object.assign(RuleTester, { describe, it })

// The linter keeps the types of its nodes to itself, so the rule has its own.
const rule = drawnReads as never

/**
 * The rule compares the function around the hook with the one around the call, so each snippet
 * needs a component around it. A call inside save belongs to save and passes; one inside ids.map
 * still belongs to Card and is reported.
 */
const Card = (body: string) => `function Card() { ${body} }`

new RuleTester({ languageOptions: { parserOptions: { lang: 'tsx' } } }).run('drawn-reads', rule, {
  valid: [
    Card(`const name = useRead((app) => app.MemberService.getName())`),
    Card(`const members = useService('MemberService'); const save = () => members.save()`),
    Card(`const members = useService('MemberService'); function save() { ids.map((id) => members.save(id)) }`),
    Card(`const { store } = useModuleManager(); return useSyncExternalStore(store.subscribe, () => store.isLoaded())`),
    Card(`const members = useService('MemberService'); const [day] = useState(() => members.getDay())`),
  ],
  invalid: [
    Card(`const members = useService('MemberService'); const name = members.getName()`),
    Card(`const members = useService('MemberService'); return <List>{ids.map((id) => members.getName(id))}</List>`),
    Card(`const name = useModuleManager().services.MemberService.getName()`),
    Card(`const { services: app } = useModuleManager(); const members = app.MemberService; return members.getName()`),
    Card(`const { getName } = useService('MemberService'); return <Text>{getName()}</Text>`),
  ].map((code) => ({ code, errors: 1 })),
})
