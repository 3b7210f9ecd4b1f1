/*
 * Shows menu rows and switches in their variants: icons, badges, long texts, a row with a switch
 * in it, an empty menu and switches of other sizes. Row actions overwrite the report line, so it
 * names the last row pressed. The state of the row's switch also drives a switch further down.
 */
import { useState } from 'react'

import { EmptyRow } from '@/framework/ui/empty/EmptyRow'
import { GroupMenu } from '@/framework/ui/group-menu/GroupMenu'
import { Switch } from '@/framework/ui/switch/Switch'
import { getTabIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { Report, Shelf, Specimen } from '../Specimen'

export function RowsSection() {
  const { t } = useTrans()
  // Shared by two switches: the one in the sync row shows it as it is, and "Large" shows the
  // opposite. "Large" has no handler, so it moves only when the other does.
  const [isOn, setOn] = useState(false)
  // The "Unanswered" switch appends instead of replacing: from an empty report, a wanted `true`
  // gives " true". Repeated requests thus stay visible.
  const [report, setReport] = useState('')
  const icon = getTabIcon('home-selected')
  // Used as title, info and subtitle to show how rows cope with text that is too long.
  const long = t('event.allEventsDisabledMsg')

  return (
    <Shelf>
      <Specimen title="GroupMenu">
        <GroupMenu
          style={{ marginTop: 0 }}
          items={[
            { icon, title: t('setting.notifySettings'), info: '08:30', action: () => setReport('Reminders') },
            { icon, title: t('setting.personalizationSetting'), showBadge: true, action: () => setReport('Look') },
            { title: long, info: long, action: () => setReport('Long') },
            { title: t('app.appName'), info: '5.5.0', hideAction: true, action: () => setReport('Version') },
            {
              title: t('sync.syncData'),
              subTitle: long,
              subTitleLines: 2,
              flexSide: 'left',
              infoComponent: <Switch label={t('sync.syncData')} value={isOn} onValueChange={setOn} />,
            },
          ]}
        />
        <GroupMenu items={[]} emptyComponent={<EmptyRow containerHeight={140} style={{ marginBottom: 20 }} />} />
      </Specimen>
      <Specimen title="Switch" row>
        <Switch label="Unanswered" onValueChange={(wanted) => setReport((before) => `${before} ${wanted}`)} />
        <Switch label="Disabled" value disabled onValueChange={() => setReport('Disabled')} />
        <Switch label="Large" value={!isOn} trackWidth={50} trackHeight={24} thumbSize={20} />
      </Specimen>
      <Report>{report}</Report>
    </Shelf>
  )
}
