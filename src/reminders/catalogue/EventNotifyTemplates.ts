/*
 * Holds the reminder texts that are specific to an event, as plain data without logic. A text is
 * reached in steps: first the event type, then the group that says where the day lies relative to
 * the event, then the language, and for some English texts the singular or plural form. The marker
 * #C# stands in the text where the day count belongs, and it must be replaced before the text is
 * shown. Event types and groups may be absent, so a lookup can end in undefined at either of the
 * first two steps and needs another source of text then.
 */
import type { TemplateGroup, TemplateLanguage, TemplateText } from './GenericNotifyTemplates'
import type { NotifyEventType } from './NotifyCatalog'

/**
 * Partial applies to the groups and Record to the languages: an event may leave out a group that
 * makes no sense for it, but a group that is present must have a text in every language, or the
 * code does not compile. A TemplateText is either one string for all counts or a pair of forms,
 * one and other. Here only English uses the pair, and only where the wording depends on the
 * number; 'It is day #C# of your period.' reads well for 1 and for 5, so a single string is
 * enough.
 */
type EventTemplates = Partial<Record<TemplateGroup, Record<TemplateLanguage, TemplateText>>>

/**
 * Events that last several days have before, during, lastNth and after; predictOvulation and
 * dueDate are single days and have on in place of during and lastNth. Counts begin at 1, and
 * lastNth includes today: 1 is the last day, and 3 gives 'has 3 days remaining, including today'.
 * The one forms of before and lastNth say 'tomorrow' or 'the last day' without #C#, so they are
 * true for a count of exactly 1 and for no other. The after texts of latePregnancy speak of the
 * due date, so they hold only while that phase ends on it.
 */
export const EventNotifyTemplates: Partial<Record<NotifyEventType, EventTemplates>> = {
  menstruation: {
    before: {
      zh: '距离经期开始还有#C#天，可以提前备好卫生用品。',
      zh_TW: '距離經期開始還有#C#天，可以提前備好衛生用品。',
      en: {
        one: 'Your period is expected to start tomorrow. Consider preparing period products.',
        other: 'Your period is expected to start in #C# days. Consider preparing period products.',
      },
    },
    during: {
      zh: '今天是经期第#C#天，留意经量和身体感受。',
      zh_TW: '今天是經期第#C#天，留意經量和身體感受。',
      en: 'It is day #C# of your period. Notice your flow and how you feel.',
    },
    lastNth: {
      zh: '今天是经期倒数第#C#天，留意经量和身体感受。',
      zh_TW: '今天是經期倒數第#C#天，留意經量和身體感受。',
      en: {
        one: 'It is the last day of your period. Notice your flow and how you feel.',
        other: 'Your period has #C# days remaining, including today. Notice your flow and how you feel.',
      },
    },
    after: {
      zh: '今天是经期结束后第#C#天，可以记录身体变化。',
      zh_TW: '今天是經期結束後第#C#天，可以記錄身體變化。',
      en: {
        one: 'It is #C# day after your period ended. You can note how you feel.',
        other: 'It is #C# days after your period ended. You can note how you feel.',
      },
    },
  },
  ovulation: {
    before: {
      zh: '距离排卵期开始还有#C#天，可以留意身体变化。',
      zh_TW: '距離排卵期開始還有#C#天，可以留意身體變化。',
      en: {
        one: 'Your ovulation phase begins tomorrow. Notice any changes in your body.',
        other: 'Your ovulation phase begins in #C# days. Notice any changes in your body.',
      },
    },
    during: {
      zh: '今天是排卵期第#C#天，可以记录身体变化。',
      zh_TW: '今天是排卵期第#C#天，可以記錄身體變化。',
      en: 'It is day #C# of your ovulation phase. You can note any changes you notice.',
    },
    lastNth: {
      zh: '今天是排卵期倒数第#C#天，可以记录身体变化。',
      zh_TW: '今天是排卵期倒數第#C#天，可以記錄身體變化。',
      en: {
        one: 'It is the last day of your ovulation phase. You can note any changes you notice.',
        other: 'Your ovulation phase has #C# days remaining, including today. You can note any changes you notice.',
      },
    },
    after: {
      zh: '今天是排卵期结束后第#C#天，继续关注身体状态。',
      zh_TW: '今天是排卵期結束後第#C#天，繼續關注身體狀態。',
      en: {
        one: 'It is #C# day after your ovulation phase ended. Keep track of how you feel.',
        other: 'It is #C# days after your ovulation phase ended. Keep track of how you feel.',
      },
    },
  },
  fertile: {
    before: {
      zh: '距离预计易孕期开始还有#C#天，可以留意周期与身体变化。',
      zh_TW: '距離預計易孕期開始還有#C#天，可以留意週期與身體變化。',
      en: {
        one: 'Your fertile window is expected to begin tomorrow. You may notice changes in your cycle.',
        other: 'Your fertile window is expected to begin in #C# days. You may notice changes in your cycle.',
      },
    },
    during: {
      zh: '今天是易孕期第#C#天，可以记录身体变化。',
      zh_TW: '今天是易孕期第#C#天，可以記錄身體變化。',
      en: 'It is day #C# of your fertile window. You can note how you feel.',
    },
    lastNth: {
      zh: '今天是易孕期倒数第#C#天，可以记录身体变化。',
      zh_TW: '今天是易孕期倒數第#C#天，可以記錄身體變化。',
      en: {
        one: 'It is the last day of your fertile window. You can note how you feel.',
        other: 'Your fertile window has #C# days remaining, including today. You can note how you feel.',
      },
    },
    after: {
      zh: '今天是易孕期结束后第#C#天，可以继续记录身体变化。',
      zh_TW: '今天是易孕期結束後第#C#天，可以繼續記錄身體變化。',
      en: {
        one: 'It is #C# day after your fertile window ended. You can continue to note how you feel.',
        other: 'It is #C# days after your fertile window ended. You can continue to note how you feel.',
      },
    },
  },
  follicular: {
    before: {
      zh: '距离卵泡期开始还有#C#天，可以留意周期变化。',
      zh_TW: '距離卵泡期開始還有#C#天，可以留意週期變化。',
      en: {
        one: 'Your follicular phase begins tomorrow. Keep track of your cycle.',
        other: 'Your follicular phase begins in #C# days. Keep track of your cycle.',
      },
    },
    during: {
      zh: '今天是卵泡期第#C#天，留意本阶段的身体感受。',
      zh_TW: '今天是卵泡期第#C#天，留意本階段的身體感受。',
      en: 'It is day #C# of your follicular phase. Notice how you feel during this phase.',
    },
    lastNth: {
      zh: '今天是卵泡期倒数第#C#天，留意本阶段的身体感受。',
      zh_TW: '今天是卵泡期倒數第#C#天，留意本階段的身體感受。',
      en: {
        one: 'It is the last day of your follicular phase. Notice how you feel during this phase.',
        other: 'Your follicular phase has #C# days remaining, including today. Notice how you feel during this phase.',
      },
    },
    after: {
      zh: '今天是卵泡期结束后第#C#天，可以记录本阶段的变化。',
      zh_TW: '今天是卵泡期結束後第#C#天，可以記錄本階段的變化。',
      en: {
        one: 'It is #C# day after your follicular phase ended. You can record any changes you noticed.',
        other: 'It is #C# days after your follicular phase ended. You can record any changes you noticed.',
      },
    },
  },
  luteal: {
    before: {
      zh: '距离黄体期开始还有#C#天，可以留意身体状态。',
      zh_TW: '距離黃體期開始還有#C#天，可以留意身體狀態。',
      en: {
        one: 'Your luteal phase begins tomorrow. Notice how you feel.',
        other: 'Your luteal phase begins in #C# days. Notice how you feel.',
      },
    },
    during: {
      zh: '今天是黄体期第#C#天，留意身体和情绪变化。',
      zh_TW: '今天是黃體期第#C#天，留意身體和情緒變化。',
      en: 'It is day #C# of your luteal phase. Notice any physical or mood changes.',
    },
    lastNth: {
      zh: '今天是黄体期倒数第#C#天，留意身体和情绪变化。',
      zh_TW: '今天是黃體期倒數第#C#天，留意身體和情緒變化。',
      en: {
        one: 'It is the last day of your luteal phase. Notice any physical or mood changes.',
        other: 'Your luteal phase has #C# days remaining, including today. Notice any physical or mood changes.',
      },
    },
    after: {
      zh: '今天是黄体期结束后第#C#天，可以回顾近期记录。',
      zh_TW: '今天是黃體期結束後第#C#天，可以回顧近期記錄。',
      en: {
        one: 'It is #C# day after your luteal phase ended. You can review your recent notes.',
        other: 'It is #C# days after your luteal phase ended. You can review your recent notes.',
      },
    },
  },
  earlyPregnancy: {
    before: {
      zh: '距离孕早期开始还有#C#天，留意近期身体变化。',
      zh_TW: '距離孕早期開始還有#C#天，留意近期身體變化。',
      en: {
        one: 'Early pregnancy begins tomorrow. Notice any changes in how you feel.',
        other: 'Early pregnancy begins in #C# days. Notice any changes in how you feel.',
      },
    },
    during: {
      zh: '今天是孕早期第#C#天，注意休息并留意身体变化。',
      zh_TW: '今天是孕早期第#C#天，注意休息並留意身體變化。',
      en: 'It is day #C# of early pregnancy. Make time to rest and notice how you feel.',
    },
    lastNth: {
      zh: '今天是孕早期倒数第#C#天，注意休息并留意身体变化。',
      zh_TW: '今天是孕早期倒數第#C#天，注意休息並留意身體變化。',
      en: {
        one: 'It is the last day of early pregnancy. Make time to rest and notice how you feel.',
        other: 'Early pregnancy has #C# days remaining, including today. Make time to rest and notice how you feel.',
      },
    },
    after: {
      zh: '今天是孕早期结束后第#C#天，留意进入下一阶段后的变化。',
      zh_TW: '今天是孕早期結束後第#C#天，留意進入下一階段後的變化。',
      en: {
        one: 'It is #C# day after early pregnancy ended. Notice how you feel in the next stage.',
        other: 'It is #C# days after early pregnancy ended. Notice how you feel in the next stage.',
      },
    },
  },
  midPregnancy: {
    before: {
      zh: '距离孕中期开始还有#C#天，可以回顾并记录近期变化。',
      zh_TW: '距離孕中期開始還有#C#天，可以回顧並記錄近期變化。',
      en: {
        one: 'Mid-pregnancy begins tomorrow. You can review and record recent changes.',
        other: 'Mid-pregnancy begins in #C# days. You can review and record recent changes.',
      },
    },
    during: {
      zh: '今天是孕中期第#C#天，留意并记录身体变化。',
      zh_TW: '今天是孕中期第#C#天，留意並記錄身體變化。',
      en: 'It is day #C# of mid-pregnancy. Notice and record how you feel.',
    },
    lastNth: {
      zh: '今天是孕中期倒数第#C#天，留意并记录身体变化。',
      zh_TW: '今天是孕中期倒數第#C#天，留意並記錄身體變化。',
      en: {
        one: 'It is the last day of mid-pregnancy. Notice and record how you feel.',
        other: 'Mid-pregnancy has #C# days remaining, including today. Notice and record how you feel.',
      },
    },
    after: {
      zh: '今天是孕中期结束后第#C#天，可以为下一阶段做些准备。',
      zh_TW: '今天是孕中期結束後第#C#天，可以為下一階段做些準備。',
      en: {
        one: 'It is #C# day after mid-pregnancy ended. You can start preparing for the next stage.',
        other: 'It is #C# days after mid-pregnancy ended. You can start preparing for the next stage.',
      },
    },
  },
  latePregnancy: {
    before: {
      zh: '距离孕晚期开始还有#C#天，可以提前整理待办事项。',
      zh_TW: '距離孕晚期開始還有#C#天，可以提前整理待辦事項。',
      en: {
        one: 'Late pregnancy begins tomorrow. You can review what you still need to prepare.',
        other: 'Late pregnancy begins in #C# days. You can review what you still need to prepare.',
      },
    },
    during: {
      zh: '今天是孕晚期第#C#天，留意身体状态和待办事项。',
      zh_TW: '今天是孕晚期第#C#天，留意身體狀態和待辦事項。',
      en: 'It is day #C# of late pregnancy. Check in with yourself and your plans.',
    },
    lastNth: {
      zh: '今天是孕晚期倒数第#C#天，留意身体状态和待办事项。',
      zh_TW: '今天是孕晚期倒數第#C#天，留意身體狀態和待辦事項。',
      en: {
        one: 'It is the last day of late pregnancy. Check in with yourself and your plans.',
        other: 'Late pregnancy has #C# days remaining, including today. Check in with yourself and your plans.',
      },
    },
    after: {
      zh: '预产日已过#C#天，继续留意身体状态。',
      zh_TW: '預產日已過#C#天，繼續留意身體狀態。',
      en: {
        one: 'Your due date was #C# day ago. Continue to notice how you feel.',
        other: 'Your due date was #C# days ago. Continue to notice how you feel.',
      },
    },
  },
  predictOvulation: {
    before: {
      zh: '距离预计排卵日还有#C#天，可以留意周期变化。',
      zh_TW: '距離預計排卵日還有#C#天，可以留意週期變化。',
      en: {
        one: 'Your predicted ovulation day is tomorrow. Notice any changes in your cycle.',
        other: 'Your predicted ovulation day is in #C# days. Notice any changes in your cycle.',
      },
    },
    on: {
      zh: '今天是预计排卵日，可以记录身体变化。',
      zh_TW: '今天是預計排卵日，可以記錄身體變化。',
      en: 'Today is your predicted ovulation day. You can note any changes you notice.',
    },
    after: {
      zh: '预计排卵日已过#C#天，可以记录近期变化。',
      zh_TW: '預計排卵日已過#C#天，可以記錄近期變化。',
      en: {
        one: 'It is #C# day after your predicted ovulation day. You can note any recent changes.',
        other: 'It is #C# days after your predicted ovulation day. You can note any recent changes.',
      },
    },
  },
  dueDate: {
    before: {
      zh: '距离预产日还有#C#天，可以检查待办准备。',
      zh_TW: '距離預產日還有#C#天，可以檢查待辦準備。',
      en: {
        one: 'Your due date is tomorrow. You can review what you have prepared.',
        other: 'Your due date is in #C# days. You can review what you have prepared.',
      },
    },
    on: {
      zh: '今天是预产日，留意身体变化并照顾好自己。',
      zh_TW: '今天是預產日，留意身體變化並照顧好自己。',
      en: 'Today is your due date. Notice how you feel and take care of yourself.',
    },
    after: {
      zh: '预产日已过#C#天，继续关注身体状态。',
      zh_TW: '預產日已過#C#天，繼續關注身體狀態。',
      en: {
        one: 'It is #C# day after your due date. Continue to notice how you feel.',
        other: 'It is #C# days after your due date. Continue to notice how you feel.',
      },
    },
  },
}
