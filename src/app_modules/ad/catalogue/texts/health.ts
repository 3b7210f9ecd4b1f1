import type { TextGroup } from '@/framework/i18n/table'

export const healthTexts = {
  babyName: { zh: 'Tessamoor 孕育', zh_TW: 'Tessamoor 孕育', en: 'Quorvane Baby' },
  babyDescShort: {
    zh: '记录产检、胎动和宝宝的成长',
    zh_TW: '記錄產檢、胎動和寶寶的成長',
    en: 'Check-ups, kicks and first years',
  },
  babyDetail: {
    zh:
      '从知道好消息的那天起，要记住的事情一下子多了起来。[red]Tessamoor 孕育[/red]陪你一周一周地走，不催促，也不吓唬你。\n\n' +
      '[black]产检和胎动[/black]都记在同一处，见医生之前翻一翻，想问的问题一个也不会漏掉。\n\n' +
      '宝宝出生以后，[black]喂奶、睡眠和身高体重[/black]用一只手就能记好，家人也可以一起看着宝宝慢慢长大。',
    zh_TW:
      '從知道好消息的那天起，要記住的事情一下子多了起來。[red]Tessamoor 孕育[/red]陪你一週一週地走，不催促，也不嚇唬你。\n\n' +
      '[black]產檢和胎動[/black]都記在同一處，見醫生之前翻一翻，想問的問題一個也不會漏掉。\n\n' +
      '寶寶出生以後，[black]餵奶、睡眠和身高體重[/black]用一隻手就能記好，家人也可以一起看著寶寶慢慢長大。',
    en:
      'From the day you hear the news, there is suddenly a lot to remember. [red]Quorvane Baby[/red] walks with you week by week, and never hurries or alarms you.\n\n' +
      '[black]Check-ups and kicks[/black] are kept in one place, so no question is forgotten when you see your doctor.\n\n' +
      'After the birth, [black]feeds, naps and growth[/black] take one hand to note down, and the family can follow along.',
  },

  waterName: { zh: 'Tessamoor 喝水', zh_TW: 'Tessamoor 喝水', en: 'Quorvane Water' },
  waterDescShort: { zh: '忙起来也记得喝一杯水', zh_TW: '忙起來也記得喝一杯水', en: 'A gentle nudge to take a sip' },
  waterDetail: {
    zh:
      '一忙起来，桌上的那杯水常常从早上放到傍晚。[red]Tessamoor 喝水[/red]会在合适的时候轻轻提醒你一声，夜里则保持安静。\n\n' +
      '选好你常用的杯子，之后[black]点一下就是一杯[/black]。茶、咖啡和汤也都算数，不必自己换算。\n\n' +
      '[black]每天的目标由你来定[/black]。哪天没有喝够也没关系，这里没有红叉，明天再慢慢来就好。',
    zh_TW:
      '一忙起來，桌上的那杯水常常從早上放到傍晚。[red]Tessamoor 喝水[/red]會在合適的時候輕輕提醒你一聲，夜裡則保持安靜。\n\n' +
      '選好你常用的杯子，之後[black]點一下就是一杯[/black]。茶、咖啡和湯也都算數，不必自己換算。\n\n' +
      '[black]每天的目標由你來定[/black]。哪天沒有喝夠也沒關係，這裡沒有紅叉，明天再慢慢來就好。',
    en:
      'On a busy day, the glass on your desk can stand there from morning to evening. [red]Quorvane Water[/red] reminds you softly, and keeps quiet at night.\n\n' +
      'Choose the cup you like, and from then on [black]one tap is one cup[/black]. Tea, coffee and soup count too.\n\n' +
      '[black]You set the daily goal.[/black] If a day falls short there is no red mark, only tomorrow.',
  },

  sleepName: { zh: 'Tessamoor 好眠', zh_TW: 'Tessamoor 好眠', en: 'Quorvane Sleep' },
  sleepDescShort: { zh: '找到适合自己的作息', zh_TW: '找到適合自己的作息', en: 'Find the rhythm that rests you' },
  sleepDetail: {
    zh:
      '睡得好不好，只有你自己最清楚。[red]Tessamoor 好眠[/red]不用手环，也不开麦克风，只在早上问你一句昨晚睡得怎么样。\n\n' +
      '几个星期之后，你就能看出[black]几点入睡最舒服[/black]，以及午后的咖啡和傍晚的散步带来了什么不同。\n\n' +
      '睡前还有[black]雨声、海浪和呼吸练习[/black]陪着你，等你睡着了，它们会自己慢慢停下。',
    zh_TW:
      '睡得好不好，只有你自己最清楚。[red]Tessamoor 好眠[/red]不用手環，也不開麥克風，只在早上問你一句昨晚睡得怎麼樣。\n\n' +
      '幾個星期之後，你就能看出[black]幾點入睡最舒服[/black]，以及午後的咖啡和傍晚的散步帶來了什麼不同。\n\n' +
      '睡前還有[black]雨聲、海浪和呼吸練習[/black]陪著你，等你睡著了，它們會自己慢慢停下。',
    en:
      'Nobody knows better than you how you slept. [red]Quorvane Sleep[/red] needs no wristband and no microphone: it simply asks you in the morning.\n\n' +
      'After a few weeks you can see [black]which bedtime suits you[/black], and what a late coffee or an evening walk changes.\n\n' +
      '[black]Rain, waves and slow breathing[/black] keep you company at night, and fade out by themselves.',
  },

  pillsName: { zh: 'Tessamoor 药盒', zh_TW: 'Tessamoor 藥盒', en: 'Quorvane Pillbox' },
  pillsDescShort: { zh: '按时吃药，全家都安心', zh_TW: '按時吃藥，全家都安心', en: 'Every dose, for the whole family' },
  pillsDetail: {
    zh:
      '今天早上的药到底吃了没有？有了[red]Tessamoor 药盒[/red]，看一眼就知道，再也不用数药板上还剩下几粒。\n\n' +
      '饭前饭后、隔天一次、吃三周停一周，[black]各种吃法都能照着医嘱设好[/black]，快吃完的时候还会提前告诉你。\n\n' +
      '父母和孩子可以[black]各有一个药盒[/black]，复诊时把记录拿给医生看，清清楚楚。',
    zh_TW:
      '今天早上的藥到底吃了沒有？有了[red]Tessamoor 藥盒[/red]，看一眼就知道，再也不用數藥板上還剩下幾粒。\n\n' +
      '飯前飯後、隔天一次、吃三週停一週，[black]各種吃法都能照著醫囑設好[/black]，快吃完的時候還會提前告訴你。\n\n' +
      '父母和孩子可以[black]各有一個藥盒[/black]，回診時把記錄拿給醫生看，清清楚楚。',
    en:
      "Did you take this morning's tablet? With [red]Quorvane Pillbox[/red] one glance tells you, and you need not count what is left in the pack.\n\n" +
      'After meals, every other day, three weeks on and one off: [black]any schedule your doctor gives you[/black] fits, and you hear in good time when a refill is due.\n\n' +
      'Parents and children can each have [black]a box of their own[/black].',
  },

  periodName: { zh: 'Tessamoor', zh_TW: 'Tessamoor', en: 'Quorvane Period Tracker' },
  periodDescShort: {
    zh: '记录经期，也记录每一天',
    zh_TW: '記錄經期，也記錄每一天',
    en: 'Your cycle, and how each day was',
  },
  periodDetail: {
    zh:
      '你正在用的就是[red]Tessamoor[/red]。谢谢你把这么私密的事情交给我们，我们会一直认真对待这份信任。\n\n' +
      '它根据你自己的记录[black]推算经期和排卵日[/black]，也记得住心情、症状、体重和睡眠，日子久了，规律自然看得见。\n\n' +
      '你还可以[black]为关心的人一起记录[/black]。如果它帮到了你，欢迎把它介绍给身边需要的朋友。',
    zh_TW:
      '你正在用的就是[red]Tessamoor[/red]。謝謝你把這麼私密的事情交給我們，我們會一直認真對待這份信任。\n\n' +
      '它根據你自己的記錄[black]推算經期和排卵日[/black]，也記得住心情、症狀、體重和睡眠，日子久了，規律自然看得見。\n\n' +
      '你還可以[black]為關心的人一起記錄[/black]。如果它幫到了你，歡迎把它介紹給身邊需要的朋友。',
    en:
      '[red]Quorvane Period Tracker[/red] is the app you are holding. Thank you for trusting us with something so personal.\n\n' +
      'It [black]estimates periods and ovulation[/black] from your own records, and remembers moods, symptoms, weight and sleep until their patterns show.\n\n' +
      'You can also [black]keep records for those you care for[/black]. If it has helped you, a friend may be glad of it too.',
  },
} satisfies TextGroup
