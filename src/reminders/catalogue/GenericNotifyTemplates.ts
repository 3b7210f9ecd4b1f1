/** English has one text for one day and another for several. */
export type TemplateText = string | { one: string; other: string }

export type TemplateLanguage = 'zh' | 'zh_TW' | 'en'
export type TemplateGroup = 'before' | 'during' | 'lastNth' | 'after' | 'on'
export type GenericTemplates = Record<TemplateGroup | 'date' | 'unsupported', TemplateText>

/** The markers: #A# is the reminder's name, #B# its event, #C# the number of days or the date. */
export const GenericNotifyTemplates = {
  zh: {
    before: '距离#B#开始还有#C#天，留意相关变化。',
    during: '今天是#B#第#C#天，留意身体变化。',
    lastNth: '今天是#B#倒数第#C#天，留意身体变化。',
    after: '今天是#B#结束后第#C#天，留意身体变化。',
    on: '今天是#B#，留意身体变化。',
    date: '今天是#C#，别忘了查看这条提醒。',
    unsupported: '你设置的提醒已到时间，记得查看。',
  },
  zh_TW: {
    before: '距離#B#開始還有#C#天，留意相關變化。',
    during: '今天是#B#第#C#天，留意身體變化。',
    lastNth: '今天是#B#倒數第#C#天，留意身體變化。',
    after: '今天是#B#結束後第#C#天，留意身體變化。',
    on: '今天是#B#，留意身體變化。',
    date: '今天是#C#，別忘了查看這則提醒。',
    unsupported: '你設定的提醒已到時間，記得查看。',
  },
  en: {
    before: {
      one: 'It is #C# day before #B# begins. Notice any changes.',
      other: 'It is #C# days before #B# begins. Notice any changes.',
    },
    during: 'It is day #C# of #B#. Notice how you feel.',
    lastNth: {
      one: 'It is the last day of #B#. Notice how you feel.',
      other: '#B# has #C# days remaining, including today. Notice how you feel.',
    },
    after: {
      one: 'It is #C# day after #B# ended. Notice how you feel.',
      other: 'It is #C# days after #B# ended. Notice how you feel.',
    },
    on: 'Today is #B#. Notice how you feel.',
    date: 'Your reminder for #C# is due today.',
    unsupported: 'Your reminder is due. Take a moment to review it.',
  },
} satisfies Record<TemplateLanguage, GenericTemplates>
