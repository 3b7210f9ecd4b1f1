/*
 * Draws the tabs that switch between the views of the statistics. The current view comes in as a
 * prop and decides icon and mark, and a press writes the new one into the shared filter.
 */
import { Fragment } from 'react'
import { View } from 'react-native'

import { StatTopType, StatTopTypes } from '@/domain/StatFilter'
import { BaseStyles } from '@/resources/BaseStyles'
import { StripButton, StripDivider } from '@/screens/home'
import { useTrans } from '@/texts/AppI18n'

import { useChangeFilter } from '../statHooks'

/** The statistics of one item, or the year calendar, which has nothing to show without periods. */
export function ViewSwitch({ topType, hasPeriods }: { topType: StatTopType; hasPeriods: boolean }) {
  const { t } = useTrans()
  const changeFilter = useChangeFilter()
  // Filtered before drawing, so the index counts visible tabs: the divider stands between two tabs
  // and never before the first, even if a view is left out.
  const views = StatTopTypes.filter(({ key }) => hasPeriods || key !== StatTopType.Calendar)
  return (
    <View role="tablist" style={BaseStyles.flexRowLeft}>
      {views.map(({ key, nameKey, icon, iconSelected }, index) => (
        <Fragment key={key}>
          {index > 0 && <StripDivider />}
          <StripButton
            role="tab"
            label={t(nameKey)}
            icon={key === topType ? iconSelected : icon}
            selected={key === topType}
            highlighted={key === topType}
            onPress={() => changeFilter({ topType: key })}
          />
        </Fragment>
      ))}
    </View>
  )
}
