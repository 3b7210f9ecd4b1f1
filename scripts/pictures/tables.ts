import type { Drawing, PictureTree } from './drawing.ts'

const disc = (): Drawing => ({ width: 32, height: 32, body: '<circle cx="16" cy="16" r="13" fill="#FFCCDD"/>' })
const rough = (keys: string) => Object.fromEntries(keys.split(' ').map((key) => [key, disc()]))

const operationIcons = rough(
  'add list pink-circular-white-border start-gray start-pink stop-gray stop-pink period-stop-gray period-stop-pink period-restart-gray period-restart-pink pregnancy-stop-gray pregnancy-stop-pink pregnancy-start-gray pregnancy-start-pink tick-pink-circular-white-border undo',
)

/** Every table of the registry. A drawing that stands under two keys becomes one file. */
export const tables: Record<string, PictureTree> = {
  operationIcons,
  commonIcons: {
    ...rough(
      'add-disabled arrow-down-white arrow-gray arrow-up-white avatar-blue avatar-gray avatar-pink baby back-today back-today-en backup-cloud-blue backup-cloud-gray blood-pressure blood-pressure-diastolic blood-pressure-systolic blood-sugar blue-white-frame bust calendar-gray calendar-max camera-pink character-frame-inner-low character-frame-outer child-blue child-gray circle-add-dark-blue circle-add-gray circle-add-light-blue circle-del-dark-blue circle-del-gray circle-del-light-blue circle-edit-gray cloud-disconnect cloud-error cloud-normal cloud-sync color-ball-blue color-ball-green color-ball-red connect create-time-sort-asc-dark create-time-sort-asc-gray create-time-sort-desc-dark create-time-sort-desc-gray cross-pink cross-white delete-disabled edit-disabled edit-gray exchange-horizontal-gray feeling-sunny-blue feeling-sunny-gray flag-dark flag-gray frame-color-lock gallery-pink go gray-white-frame health-app-with-frame heart-rate height hip icon-backup-fold icon-backup-remind icon-sync-tip-triangle invite-share-code-en invite-share-code-zh invite-share-code-zh-TW line-tick-gray logo logo-icon logo-icon-with-round-bg logo-with-frame me-green me-pink medicine member-blue member-gray member-green member-pink menstruation-cycle narrow-line-dark narrow-line-gray next note-blue note-gray pencil-edit-dark-blue pencil-edit-gray pencil-edit-light-blue period-max period-stop-mode-blue period-stop-mode-gray pregnancy-mode-blue pregnancy-mode-gray protection rect-config rect-end rect-error rect-login rect-question rect-start retry share-app-en share-app-zh share-app-zh-TW sleep small-red-add start-button-pink stat-bar-gray stat-line-gray stat-list-dark stat-list-gray stat-pie-gray stat-show-bar-blue stat-show-bar-pink stat-show-line-blue stat-show-line-pink stat-show-list-blue stat-show-list-pink stat-show-pie-blue stat-show-pie-pink stop-button-pink subscript sun-gray switch symptom temperature tick-blue tick-blue-circular-white-border tick-gray tick-pink tick-white triangle-down triangle-down-blue50 triangle-down-pink40 triangle-left-green40 triangle-right-green40 triangle-up-light-grayc30 waist weight wide-line-dark wide-line-gray feeling-sunny-pink note-pink period-stop-mode-pink pregnancy-mode-pink icon-sync-blue icon-sync-green icon-sync-red icon-temperature-bg',
    ),
    ...operationIcons,
  },
  tabIcons: rough(
    'home-selected home-unselected stat-selected stat-unselected search-selected search-unselected me-selected me-unselected',
  ),
  bannerIcons: rough(
    'menu-dark more-dark more-gray config-gray border-line border-arc border-hook calendar-gray calendar-dark period-gray period-dark menstrual-gray menstrual-dark weight-gray weight-dark temperature-gray temperature-dark height-gray height-dark sleep-gray sleep-dark status-gray status-dark year-calendar-gray year-calendar-dark',
  ),
  bottomDrawerIcons: rough('border-arc-left border-arc-right border-handle border-line'),
  statIcons: rough(
    'state/excrement/shape/banana state/excrement/shape/block state/excrement/shape/fluid state/excrement/shape/mushy state/excrement/shape/sausage state/excrement/shape/soft-block state/leucorrhea/shape/aqueous state/leucorrhea/shape/bean-curd-residue state/leucorrhea/shape/dry state/leucorrhea/shape/egg-white state/leucorrhea/shape/foam state/leucorrhea/shape/increase state/leucorrhea/shape/latex state/leucorrhea/shape/more state/leucorrhea/shape/other state/leucorrhea/shape/thick state/leucorrhea/shape/with-blood',
  ),
  statusIcons: rough(
    'config/category-gray diary/category diary/category-gray food-drink/category food-drink/category-gray food-drink/drink/category food-drink/drink/category-gray medicine/category medicine/category-gray sports/category sports/category-gray symptom/category symptom/category-gray state/ovulation-day/category state/ovulation-day/category-gray state/sleep/category state/sleep/category-gray indicator/blood-pressure/category indicator/blood-pressure/category-gray indicator/blood-sugar/category indicator/blood-sugar/category-gray indicator/bust/category indicator/bust/category-gray indicator/heart-rate/category indicator/heart-rate/category-gray indicator/height/category indicator/height/category-gray indicator/hip/category indicator/hip/category-gray indicator/temperature/category indicator/temperature/category-gray indicator/waist/category indicator/waist/category-gray indicator/weight/category indicator/weight/category-gray customized/category customized/category-gray customized/item period/category period/category-gray period/time period/time-gray food-drink/meals/category food-drink/meals/category-gray food-drink/meals/afternoon-tea food-drink/meals/breakfast food-drink/meals/lunch food-drink/meals/supper food-drink/nutrition/category food-drink/nutrition/category-gray food-drink/nutrition/cereal food-drink/nutrition/fruit food-drink/nutrition/meat food-drink/nutrition/protein food-drink/nutrition/vegetable medicine/commonly-used/category medicine/commonly-used/category-gray medicine/commonly-used/anti-inflammatory medicine/commonly-used/cold medicine/commonly-used/other medicine/commonly-used/stomach medicine/contraception/category medicine/contraception/category-gray medicine/contraception/coc medicine/contraception/ecp medicine/contraception/ee-lng medicine/contraception/other medicine/fertility/category medicine/fertility/category-gray medicine/fertility/fsh medicine/fertility/hcg medicine/fertility/other medicine/fertility/p medicine/gynaecology/category medicine/gynaecology/category-gray medicine/gynaecology/antibiotics medicine/gynaecology/antifungus medicine/gynaecology/estrogen medicine/gynaecology/lotions medicine/gynaecology/other medicine/gynaecology/progesterone medicine/gynaecology/suppositories medicine/gynaecology/tcm medicine/nutrition/category medicine/nutrition/category-gray medicine/nutrition/fa medicine/nutrition/other medicine/nutrition/pro medicine/nutrition/v medicine/pain-killer/category medicine/pain-killer/category-gray medicine/pain-killer/apap medicine/pain-killer/asa medicine/pain-killer/dic-s medicine/pain-killer/ibp medicine/pain-killer/other operation/add operation/list operation/pink-circular-white-border operation/start-gray operation/start-pink operation/stop-gray operation/stop-pink operation/tick-pink-circular-white-border operation/undo sports/ball/category sports/ball/category-gray sports/ball/badminton sports/ball/basketball sports/ball/billiard sports/ball/football sports/ball/golf sports/ball/shuttlecock sports/ball/table-tennis sports/ball/tennis sports/ball/volleyball sports/indoor/category sports/indoor/category-gray sports/indoor/dance sports/indoor/housework sports/indoor/keep-fit sports/indoor/meditation sports/indoor/pilates sports/indoor/rope-skipping sports/indoor/swim sports/indoor/yoga sports/outdoors/category sports/outdoors/category-gray sports/outdoors/mountain-climbing sports/outdoors/ride-bike sports/outdoors/running sports/outdoors/travel-on-foot sports/outdoors/walk state/excrement/shape/category state/excrement/shape/category-gray state/excrement/shape/banana state/excrement/shape/block state/excrement/shape/fluid state/excrement/shape/mushy state/excrement/shape/sausage state/excrement/shape/soft-block state/excrement/state/category state/excrement/state/category-gray state/excrement/state/abnormal state/excrement/state/normal state/leucorrhea/state/category state/leucorrhea/state/category-gray state/leucorrhea/state/abnormal state/leucorrhea/state/normal state/feeling/category state/feeling/category-gray state/feeling/agitated state/feeling/anxious state/feeling/happy state/feeling/irritable state/feeling/normal state/feeling/unhappy state/feeling/very-happy state/feeling/very-pain state/leucorrhea/amount/category state/leucorrhea/amount/category-gray state/leucorrhea/amount/10 state/leucorrhea/amount/20 state/leucorrhea/amount/30 state/leucorrhea/amount/40 state/leucorrhea/amount/50 state/menstruation/amount/category state/menstruation/amount/category-gray state/menstruation/amount/10 state/menstruation/amount/20 state/menstruation/amount/30 state/menstruation/amount/40 state/menstruation/amount/50 state/leucorrhea/shape/category state/leucorrhea/shape/category-gray state/leucorrhea/shape/aqueous state/leucorrhea/shape/bean-curd-residue state/leucorrhea/shape/dry state/leucorrhea/shape/egg-white state/leucorrhea/shape/foam state/leucorrhea/shape/increase state/leucorrhea/shape/latex state/leucorrhea/shape/other state/leucorrhea/shape/thick state/leucorrhea/shape/with-blood state/love/category state/love/category-gray state/love/condom state/love/contraceptive state/love/masturbation state/love/no-protection state/love/no-sexual-life state/love/other-protection state/love/tool state/menstruation/color/category state/menstruation/color/category-gray state/menstruation/color/black state/menstruation/color/brown state/menstruation/color/dark-red state/menstruation/color/orange state/menstruation/color/pink state/menstruation/color/red state/pain/category state/pain/category-gray state/pain/0 state/pain/10 state/pain/20 state/pain/30 symptom/body/category symptom/body/category-gray symptom/body/ache symptom/body/anorexia symptom/body/breast-tenderness symptom/body/cold symptom/body/dyspepsia symptom/body/other symptom/body/ovulation-bleeding symptom/body/pain-itching-private-area symptom/body/palpitation symptom/body/pms symptom/body/smell symptom/body/sweat symptom/body/tired symptom/head/category symptom/head/category-gray symptom/head/acne symptom/head/faint symptom/head/headache symptom/head/insomnia symptom/head/pimple symptom/head/tinnitus symptom/head/vomit symptom/waist-abdomen/category symptom/waist-abdomen/category-gray symptom/waist-abdomen/abdominal-pain symptom/waist-abdomen/constipation symptom/waist-abdomen/diarrhea symptom/waist-abdomen/sagging-distention symptom/waist-abdomen/swelling symptom/waist-abdomen/waist-pain',
  ),
  guideIcons: rough(
    'welcome-zh-Hans welcome-zh-Hant welcome-en thanks-zh-Hans thanks-zh-Hant thanks-en backup-cloud-blue backup-cloud-gray',
  ),
  frameworkIcons: rough(
    'button-arrow-back button-arrow-down button-triangle-arrow-right icon-lock icon-select-with-no-edge icon-select-with-white-edge icon-share icon-signal icon-tab-bar-rect icon-tab-bar-round icon-unselect-with-no-edge icon-unselect-with-white-edge input-backspace apple-white gmail wechat-green-circular wechat-white weibo xiaohongshu button-arrow-up',
  ),
  clockIcons: rough('time-1 time-2 time-3 time-4 time-5 time-6 time-7 time-8 time-9 time-10 time-11 time-12'),
  characterIcons: rough(
    'bunny-bg bunny-fg cat-bg cat-fg koala-bg koala-fg bear-bg bear-fg dear-bg dear-fg plant-1 plant-2 plant-3 plant-4 pear orange strawberry socks cup bottle tree-1 tree-2 tree-3 tree-4 tree-5 tree-6',
  ),
  baseIcons: {
    fill: rough(
      'angle-arrow-down angle-arrow-right backup-remind cross-gray-circular cross-gray-circular-white-border delete-red-circular-white-border edit-yellow-circular-white-border indicate-arrow-left indicate-arrow-right lock sort-yellow-circular-white-border tick-gray-circular-white-border tick-green-circular-white-border triangle-down-gray50 triangle-left-gray50 triangle-right-gray50',
    ),
    'third-part': rough(
      'apple apple-white gmail google qq qq-white wechat-green-circular wechat-white weibo xiaohongshu',
    ),
    'frame-color': rough('frame-blue frame-green frame-pink frame-purple'),
    'frame-color-2': rough('cloud'),
    'lineal-color': rough(
      'add alert-frame-blue bar-me-unselected bar-search-unselected bar-stat-unselected button-add calendar calendar-7-days calendar-start-white certification children-protect cloud color-and-image config config-frame delete delete-red drink dustbin edit edit-red exchange-circle exchange-horizontal frame-more health input-backspace love member-blue member-red message-blue message-yellow password-lock personal-info-collection policy record service share sort target text-letter text-percent text-type tick-calendar-red tick-frame-dark time-4 time-9 time-start time-stop undergoing version widget',
    ),
    'lineal-black': rough(
      'calendar calendar-start calendar-stop circle-add circle-cross circle-del circle-del-red circle-edit circle-edit-red circle-sort circle-sort-red config edit edit-red exchange-horizontal health import information line-height member message personal-info-collection sleep stat-histogram stat-list stat-pie text-letter text-percent text-type tick time-1 time-12 time-start time-stop time-2 time-3 time-4 time-5 time-6 time-7 time-8 time-9 time-10 time-11',
    ),
  },
  themeIcons: {
    pink: rough(
      '@rect @circle @rect-edge @circle-edge @rect-selected @circle-selected @rect-edge-selected @circle-edge-selected @heart @heart-edge @heart-with-white-frame @heart-edge-with-white-frame @pregnant-start @pregnant-stop @period-stop @period-start @button-start @button-stop @gestational-week @cross @tick',
    ),
    red: rough(
      '@rect @circle @rect-edge @circle-edge @rect-selected @circle-selected @rect-edge-selected @circle-edge-selected @heart @heart-edge @heart-with-white-frame @heart-edge-with-white-frame @pregnant-start @pregnant-stop @period-stop @period-start @button-start @button-stop @gestational-week @cross @tick',
    ),
    yellow: rough(
      '@rect @circle @rect-edge @circle-edge @rect-selected @circle-selected @rect-edge-selected @circle-edge-selected @heart @heart-edge @heart-with-white-frame @heart-edge-with-white-frame @pregnant-start @pregnant-stop @period-stop @period-start @button-start @button-stop @gestational-week @cross @tick',
    ),
    green: rough(
      '@rect @circle @rect-edge @circle-edge @rect-selected @circle-selected @rect-edge-selected @circle-edge-selected @heart @heart-edge @heart-with-white-frame @heart-edge-with-white-frame @pregnant-start @pregnant-stop @period-stop @period-start @button-start @button-stop @gestational-week @cross @tick',
    ),
    cyan: rough(
      '@rect @circle @rect-edge @circle-edge @rect-selected @circle-selected @rect-edge-selected @circle-edge-selected @heart @heart-edge @heart-with-white-frame @heart-edge-with-white-frame @pregnant-start @pregnant-stop @period-stop @period-start @button-start @button-stop @gestational-week @cross @tick',
    ),
    blue: rough(
      '@rect @circle @rect-edge @circle-edge @rect-selected @circle-selected @rect-edge-selected @circle-edge-selected @heart @heart-edge @heart-with-white-frame @heart-edge-with-white-frame @pregnant-start @pregnant-stop @period-stop @period-start @button-start @button-stop @gestational-week @cross @tick',
    ),
    purple: rough(
      '@rect @circle @rect-edge @circle-edge @rect-selected @circle-selected @rect-edge-selected @circle-edge-selected @heart @heart-edge @heart-with-white-frame @heart-edge-with-white-frame @pregnant-start @pregnant-stop @period-stop @period-start @button-start @button-stop @gestational-week @cross @tick',
    ),
    black: rough(
      '@rect @circle @rect-edge @circle-edge @rect-selected @circle-selected @rect-edge-selected @circle-edge-selected @heart @heart-edge @heart-with-white-frame @heart-edge-with-white-frame @pregnant-start @pregnant-stop @period-stop @period-start @button-start @button-stop @gestational-week @cross @tick',
    ),
    white: rough('@period-start @period-stop @pregnant-start @pregnant-stop'),
  },
  markerIcons: {
    pink: rough('flag four-pointed-star lightning pill drop sun tree heart'),
    red: rough('flag four-pointed-star lightning pill drop sun tree heart'),
    yellow: rough('flag four-pointed-star lightning pill drop sun tree heart'),
    green: rough('flag four-pointed-star lightning pill drop sun tree heart'),
    cyan: rough('flag four-pointed-star lightning pill drop sun tree heart'),
    blue: rough('flag four-pointed-star lightning pill drop sun tree heart'),
    purple: rough('flag four-pointed-star lightning pill drop sun tree heart'),
    black: rough('flag four-pointed-star lightning pill drop sun tree heart'),
  },
  widgetIcons: {
    'dark-100': rough('preview person refresh start'),
    'white-100': rough('preview person refresh start'),
    'dark-0': rough('preview person refresh start'),
    'white-0': rough('preview person refresh start'),
  },
}

/** The pictures that the app configuration names by file. */
export const appPictures: Record<string, Drawing> = rough('icon adaptive-icon splash favicon')
