import type { TextGroup } from '../table'

export const policy = {
  privacyPolicy: { zh: '隐私政策', zh_TW: '隱私政策', en: 'Privacy Policy' },
  serviceContract: { zh: '服务协议', zh_TW: '服務協議', en: 'Terms of Service' },
  personalInfoList: { zh: '收集个人信息清单', zh_TW: '收集個人信息清單', en: 'Data Collection List' },
  sdkShareList: {
    zh: '向第三方（SDK）共享个人信息清单',
    zh_TW: '向協力廠商（SDK）共享個人資訊清單',
    en: 'Third-Party Sharing (SDKs)',
  },
  childrenPolicy: { zh: '儿童个人信息保护规则', zh_TW: '兒童個人信息保護規則', en: "Children's Privacy Policy" },
  ICPFiling: { zh: 'APP备案号', zh_TW: 'APP備案號', en: 'ICP Filing' },
  gotIt: { zh: '知道了', zh_TW: '知道了', en: 'Got it' },
} satisfies TextGroup
