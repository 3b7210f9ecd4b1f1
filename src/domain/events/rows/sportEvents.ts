import { choice, defineEvent } from '../EventInfo'
import { EventType } from '../EventType'

export const sportEvents = [
  defineEvent({
    type: EventType.IndoorSport,
    nameKey: 'types.indoor_sport',
    kind: 'many',
    folder: 'sports/indoor',
    values: [
      choice(1, 'types.yoga', 'sports/indoor/yoga'),
      choice(2, 'types.fitness', 'sports/indoor/keep-fit'),
      choice(3, 'types.dance', 'sports/indoor/dance'),
      choice(4, 'types.swim', 'sports/indoor/swim'),
      choice(5, 'types.meditation', 'sports/indoor/meditation'),
      choice(6, 'types.rope_skipping', 'sports/indoor/rope-skipping'),
      choice(7, 'types.pilates', 'sports/indoor/pilates'),
      choice(8, 'types.housework', 'sports/indoor/housework'),
    ],
  }),
  defineEvent({
    type: EventType.OutdoorSport,
    nameKey: 'types.outdoor_sport',
    kind: 'many',
    folder: 'sports/outdoors',
    values: [
      choice(1, 'types.walk', 'sports/outdoors/walk'),
      choice(2, 'types.running', 'sports/outdoors/running'),
      choice(3, 'types.hiking', 'sports/outdoors/travel-on-foot'),
      choice(4, 'types.mountain_climbing', 'sports/outdoors/mountain-climbing'),
      choice(5, 'types.cycling', 'sports/outdoors/ride-bike'),
    ],
  }),
  defineEvent({
    type: EventType.BallSport,
    nameKey: 'types.ball_sport',
    kind: 'many',
    folder: 'sports/ball',
    values: [
      choice(1, 'types.table_tennis', 'sports/ball/table-tennis'),
      choice(2, 'types.badminton', 'sports/ball/badminton'),
      choice(3, 'types.basketball', 'sports/ball/basketball'),
      choice(4, 'types.football', 'sports/ball/football'),
      choice(5, 'types.volleyball', 'sports/ball/volleyball'),
      choice(6, 'types.golf', 'sports/ball/golf'),
      choice(7, 'types.tennis', 'sports/ball/tennis'),
      choice(8, 'types.shuttlecock', 'sports/ball/shuttlecock'),
      choice(9, 'types.billiard', 'sports/ball/billiard'),
    ],
  }),
  defineEvent({
    type: EventType.OtherSport,
    nameKey: 'types.other_sport',
    kind: 'custom',
    folder: 'customized',
    values: [choice(0, 'types.other_sport', 'customized/item')],
  }),
]
