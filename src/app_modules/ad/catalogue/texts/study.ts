import type { TextGroup } from '@/framework/i18n/table'

export const studyTexts = {
  wordsName: { zh: 'Tessamoor 单词', zh_TW: 'Tessamoor 單字', en: 'Quorvane Words' },
  wordsDescShort: {
    zh: '每天十个词，慢慢记得牢',
    zh_TW: '每天十個詞，慢慢記得牢',
    en: 'Ten words a day, kept for good',
  },
  wordsDetail: {
    zh:
      '学一门语言不必一口气背完一本书。[red]Tessamoor 单词[/red]每天只给你几张卡片，等车或者喝茶的工夫就能看完。\n\n' +
      '每个词都会[black]在你快要忘记的时候再出现[/black]，已经记牢的就少来打扰，把时间留给难记的那些。\n\n' +
      '读书看剧时遇到的生词，可以[black]连同原句一起收进来[/black]。中断几天也不要紧，接着学就是了。',
    zh_TW:
      '學一門語言不必一口氣背完一本書。[red]Tessamoor 單字[/red]每天只給你幾張卡片，等車或者喝茶的工夫就能看完。\n\n' +
      '每個詞都會[black]在你快要忘記的時候再出現[/black]，已經記牢的就少來打擾，把時間留給難記的那些。\n\n' +
      '讀書看劇時遇到的生詞，可以[black]連同原句一起收進來[/black]。中斷幾天也不要緊，接著學就是了。',
    en:
      'A language is not learnt in one sitting. [red]Quorvane Words[/red] hands you a few cards a day, about as many as fit into a wait for the bus.\n\n' +
      'Each word [black]comes back just before you would forget it[/black], and those you know stay out of the way.\n\n' +
      'Keep new words [black]with the sentence you met them in[/black]. After a pause, simply carry on.',
  },

  focusName: { zh: 'Tessamoor 专注', zh_TW: 'Tessamoor 專注', en: 'Quorvane Focus' },
  focusDescShort: { zh: '一次只做好一件事', zh_TW: '一次只做好一件事', en: 'One thing at a time' },
  focusDetail: {
    zh:
      '万事开头难，那就先做二十五分钟。在[red]Tessamoor 专注[/red]里写下眼前的这一件事，把手机扣在桌上，剩下的交给时间。\n\n' +
      '[black]专注和休息轮流来[/black]，长短都由你决定。到点时只有一声轻响，提醒你站起来走一走，看看远处。\n\n' +
      '一周下来，你会知道[black]自己在什么时候状态最好[/black]，也会发现原来已经做了这么多。',
    zh_TW:
      '萬事起頭難，那就先做二十五分鐘。在[red]Tessamoor 專注[/red]裡寫下眼前的這一件事，把手機扣在桌上，剩下的交給時間。\n\n' +
      '[black]專注和休息輪流來[/black]，長短都由你決定。到點時只有一聲輕響，提醒你站起來走一走，看看遠處。\n\n' +
      '一週下來，你會知道[black]自己在什麼時候狀態最好[/black]，也會發現原來已經做了這麼多。',
    en:
      'Beginning is the hardest part, so begin with twenty-five minutes. Name one task in [red]Quorvane Focus[/red], and turn your phone face down.\n\n' +
      '[black]Work and rest take turns[/black], as long as you like. A soft chime tells you when to stand up and stretch.\n\n' +
      'By the end of the week you will know [black]your best hours[/black], and see how much you have done.',
  },

  readingName: { zh: 'Tessamoor 读书', zh_TW: 'Tessamoor 讀書', en: 'Quorvane Reading' },
  readingDescShort: {
    zh: '留住读过的书和喜欢的句子',
    zh_TW: '留住讀過的書和喜歡的句子',
    en: 'Your books and favourite lines',
  },
  readingDetail: {
    zh:
      '读过的书，总有几句舍不得忘。[red]Tessamoor 读书[/red]是你随身的小书架，想读的、在读的和读完的都整整齐齐地放在上面。\n\n' +
      '合上书的时候[black]记一下读到哪一页[/black]，纸书、电子书和借来的书都可以，快到还书的日子它会告诉你。\n\n' +
      '喜欢的句子[black]随手摘下来[/black]，写上当时的想法。到了年底，再看看这一年都和哪些书相遇过。',
    zh_TW:
      '讀過的書，總有幾句捨不得忘。[red]Tessamoor 讀書[/red]是你隨身的小書架，想讀的、在讀的和讀完的都整整齊齊地放在上面。\n\n' +
      '闔上書的時候[black]記一下讀到哪一頁[/black]，紙本書、電子書和借來的書都可以，快到還書的日子它會告訴你。\n\n' +
      '喜歡的句子[black]隨手摘下來[/black]，寫上當時的想法。到了年底，再看看這一年都和哪些書相遇過。',
    en:
      'Every book has a few lines that you would hate to forget. [red]Quorvane Reading[/red] is a small shelf for what you have read, are reading and hope to read.\n\n' +
      '[black]Note the page[/black] when you close a book, whether it is paper, digital or due back at the library.\n\n' +
      '[black]Copy out a passage[/black] with what it made you think, and look back on your year in books.',
  },
} satisfies TextGroup
