import type { TextGroup } from '@/framework/i18n/table'

export const lifeTexts = {
  ledgerName: { zh: 'Tessamoor 记账', zh_TW: 'Tessamoor 記帳', en: 'Quorvane Ledger' },
  ledgerDescShort: { zh: '三秒记一笔，心里有个数', zh_TW: '三秒記一筆，心裡有個數', en: 'Know where the money goes' },
  ledgerDetail: {
    zh:
      '记账难的不是算，而是坚持。[red]Tessamoor 记账[/red]一打开就是数字键盘，排队结账的那一会儿就能把这一笔记好。\n\n' +
      '房租和会员费会[black]按时自己入账[/black]，到了月底，一张图就能看明白钱都花在了哪些地方。\n\n' +
      '给想去的旅行[black]留一个小小的存钱罐[/black]，看着它一点一点变满。它不连接银行卡，也不推销理财。',
    zh_TW:
      '記帳難的不是算，而是堅持。[red]Tessamoor 記帳[/red]一打開就是數字鍵盤，排隊結帳的那一會兒就能把這一筆記好。\n\n' +
      '房租和會員費會[black]按時自己入帳[/black]，到了月底，一張圖就能看明白錢都花在了哪些地方。\n\n' +
      '給想去的旅行[black]留一個小小的存錢筒[/black]，看著它一點一點變滿。它不連接銀行卡，也不推銷理財。',
    en:
      'The hard part of keeping accounts is keeping them up. [red]Quorvane Ledger[/red] opens on the number pad, so a purchase is noted before you leave the till.\n\n' +
      'Rent and subscriptions [black]enter themselves[/black], and one chart shows where the month went.\n\n' +
      'Start [black]a small savings jar[/black] for that journey and watch it fill. It never connects to your bank.',
  },

  daysName: { zh: 'Tessamoor 纪念日', zh_TW: 'Tessamoor 紀念日', en: 'Quorvane Days' },
  daysDescShort: { zh: '重要的日子，一个不落', zh_TW: '重要的日子，一個不漏', en: 'The dates that matter to you' },
  daysDetail: {
    zh:
      '妈妈的生日，相识的那一天，还有盼了很久的假期。[red]Tessamoor 纪念日[/red]替你数着这些日子，有的越来越近，有的越来越长。\n\n' +
      '[black]公历和农历都能记[/black]，还可以提前几天提醒你，留出挑礼物和写卡片的时间。\n\n' +
      '给每个日子[black]配上一张照片和几句话[/black]，过几年再回头看，就是一本属于你的小相册。',
    zh_TW:
      '媽媽的生日，相識的那一天，還有盼了很久的假期。[red]Tessamoor 紀念日[/red]替你數著這些日子，有的越來越近，有的越來越長。\n\n' +
      '[black]國曆和農曆都能記[/black]，還可以提前幾天提醒你，留出挑禮物和寫卡片的時間。\n\n' +
      '給每個日子[black]配上一張照片和幾句話[/black]，過幾年再回頭看，就是一本屬於你的小相簿。',
    en:
      "Your mother's birthday, the day you met, the holiday you are longing for. [red]Quorvane Days[/red] counts the days until them, and the days since.\n\n" +
      'It knows [black]both the solar and the lunar calendar[/black], and tells you early enough to find a present.\n\n' +
      'Give each day [black]a photo and a few words[/black], and in some years you will have a little album.',
  },

  pantryName: { zh: 'Tessamoor 小厨', zh_TW: 'Tessamoor 小廚', en: 'Quorvane Pantry' },
  pantryDescShort: { zh: '冰箱里有什么，今晚吃什么', zh_TW: '冰箱裡有什麼，今晚吃什麼', en: 'Cook with what you have' },
  pantryDetail: {
    zh:
      '今晚吃什么，答案多半已经在冰箱里了。[red]Tessamoor 小厨[/red]记得家里还有哪些食材，也记得哪一样该先吃掉。\n\n' +
      '把拿手菜和家人教的做法[black]写成自己的菜谱[/black]，再排进这一周，做饭前就不用发愁了。\n\n' +
      '缺的东西会[black]自动列成购物清单[/black]，在菜市场边买边勾，不多买，也不会忘了那把小葱。',
    zh_TW:
      '今晚吃什麼，答案多半已經在冰箱裡了。[red]Tessamoor 小廚[/red]記得家裡還有哪些食材，也記得哪一樣該先吃掉。\n\n' +
      '把拿手菜和家人教的做法[black]寫成自己的食譜[/black]，再排進這一週，做飯前就不用發愁了。\n\n' +
      '缺的東西會[black]自動列成購物清單[/black]，在菜市場邊買邊勾，不多買，也不會忘了那把小蔥。',
    en:
      "Tonight's dinner is most likely in the fridge already. [red]Quorvane Pantry[/red] remembers what you have at home, and what should be eaten first.\n\n" +
      'Write down [black]your own recipes[/black] and those of your family, then spread them over the week.\n\n' +
      'Whatever is missing [black]goes on the shopping list[/black], ready to tick off at the market.',
  },

  plantsName: { zh: 'Tessamoor 养花', zh_TW: 'Tessamoor 養花', en: 'Quorvane Plants' },
  plantsDescShort: { zh: '照顾好窗台上的每一盆', zh_TW: '照顧好窗台上的每一盆', en: 'Care for every pot on the sill' },
  plantsDetail: {
    zh:
      '有的花怕干，有的花怕涝，每一盆都有自己的脾气。[red]Tessamoor 养花[/red]帮你记住它们各自喜欢什么，新手也能养得好。\n\n' +
      '[black]浇水、施肥和换盆[/black]都会按时提醒，天冷了，间隔也会跟着季节自己放长一些。\n\n' +
      '隔一阵子拍一张照片，就有了[black]一本生长日记[/black]。出远门之前，还能给帮忙的朋友留一份照料清单。',
    zh_TW:
      '有的花怕乾，有的花怕澇，每一盆都有自己的脾氣。[red]Tessamoor 養花[/red]幫你記住它們各自喜歡什麼，新手也能養得好。\n\n' +
      '[black]澆水、施肥和換盆[/black]都會按時提醒，天冷了，間隔也會跟著季節自己放長一些。\n\n' +
      '隔一陣子拍一張照片，就有了[black]一本生長日記[/black]。出遠門之前，還能給幫忙的朋友留一份照料清單。',
    en:
      'One plant is always thirsty, and the next wants to be left alone. [red]Quorvane Plants[/red] remembers what each of them likes.\n\n' +
      'It reminds you of [black]watering, feeding and repotting[/black], and slows down with them in winter.\n\n' +
      'A photo now and then makes [black]a diary of their growth[/black]. Before you travel, leave a list for the friend who looks in.',
  },
} satisfies TextGroup
