import { choice, defineEvent } from '../EventInfo'
import { EventType } from '../EventType'

export const foodDrinkEvents = [
  defineEvent({
    type: EventType.DrinkWater,
    nameKey: 'types.drink_water',
    kind: 'entries',
    folder: 'food-drink/drink',
  }),
  defineEvent({
    type: EventType.Nutrient,
    nameKey: 'types.nutrient',
    kind: 'many',
    folder: 'food-drink/nutrition',
    values: [
      choice(1, 'types.fruit', 'food-drink/nutrition/fruit', '#41ACB0'),
      choice(2, 'types.vegetable', 'food-drink/nutrition/vegetable', '#FF6699'),
      choice(3, 'types.protein', 'food-drink/nutrition/protein', '#357CBE'),
      choice(4, 'types.meat', 'food-drink/nutrition/meat', '#F2993F'),
      choice(5, 'types.cereal', 'food-drink/nutrition/cereal', '#566881'),
    ],
  }),
  defineEvent({
    type: EventType.Meals,
    nameKey: 'types.meals',
    kind: 'many',
    folder: 'food-drink/meals',
    values: [
      choice(1, 'types.breakfast', 'food-drink/meals/breakfast', '#41ACB0'),
      choice(2, 'types.lunch', 'food-drink/meals/lunch', '#FF6699'),
      choice(3, 'types.afternoon_tea', 'food-drink/meals/afternoon-tea', '#357CBE'),
      choice(4, 'types.dinner', 'food-drink/meals/supper', '#F2993F'),
    ],
  }),
  defineEvent({
    type: EventType.CustomFood,
    nameKey: 'types.custom_food',
    kind: 'custom',
    folder: 'customized',
    values: [choice(0, 'types.custom_food', 'customized/item')],
  }),
]
