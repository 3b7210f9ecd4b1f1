/*
 * Opens the dialogs of the framework from buttons and records which answers come back. The section
 * keeps one list of events and hands the same `report` function to its groups, apart from the
 * panels. Most dialog hooks give a pair, the dialog's element and the function that opens it. The
 * group must draw the element as well as call the function, which is why the elements stand after
 * the buttons.
 */
import { useRef, useState } from 'react'

import { useTrans } from '@/framework/i18n/FrameworkI18n'
import { CuteAlert, type DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { DialogBody, DialogMessage } from '@/framework/ui/dialogs/DialogBody'
import {
  useAppStoreConfirm,
  useConfirmDlg,
  useDoubleConfirmDlg,
  useInfoDlg,
  useMiStoreConfirm,
  useNumberDlg,
  usePromptDlg,
} from '@/framework/ui/dialogs/DialogHooks'
import { StoreJumpConfirm } from '@/framework/ui/dialogs/StoreConfirm'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'

import { DemoButton, Report, Shelf, Specimen } from '../Specimen'
import { Panels, Stacking } from './overlaySpecimens'

interface Reporting {
  report: (event: string) => void
}

export function DialogSection() {
  const [events, setEvents] = useState<string[]>([])
  // The list is extended from its latest state, so a handler that a dialog kept from an earlier
  // render loses no events. "ok" followed by "cancel" reads "ok, cancel".
  const report = (event: string) => setEvents((earlier) => [...earlier, event])
  return (
    <Shelf>
      <Messages report={report} />
      <Entries report={report} />
      <Stores report={report} />
      <Stacking report={report} />
      <Panels />
      <Report>{events.join(', ')}</Report>
    </Shelf>
  )
}

function Messages({ report }: Reporting) {
  const { t } = useTrans()
  const [infoDialog, tell] = useInfoDlg()
  // The height is set for this dialog alone; its button fills it with the same text eight times
  // over.
  const [longDialog, tellAtLength] = useInfoDlg({ contentHeight: 250 })
  const [confirmDialog, ask] = useConfirmDlg()
  const [doubleDialog, askTwice] = useDoubleConfirmDlg()
  // This hook gives only the opening function, so there is no element to draw for it below.
  const showFailure = useFailureNotice()
  // This alert is opened through its handle instead of a hook. The handle is null until the alert
  // has mounted, hence the `?.` at the call.
  const bare = useRef<DialogHandle>(null)

  const title = t('dlg.kindReminder')
  const text = t('dlg.copyAndPaste')
  const onOK = () => report('ok')
  const onCancel = () => report('cancel')
  // "Question" passes only `onOK`, so cancelling it adds nothing to the report. "Three answers"
  // passes a handler for each answer.
  return (
    <Specimen title="Messages and questions" row>
      <DemoButton title="Information" onPress={() => tell(title, t('dlg.somethingWrong'), onOK)} />
      <DemoButton title="Long text" onPress={() => tellAtLength(text, `${text}\n`.repeat(8))} />
      <DemoButton title="Question" onPress={() => ask(title, text, onOK)} />
      <DemoButton title="Three answers" onPress={() => ask(title, text, onOK, onCancel, () => report('ignore'))} />
      <DemoButton title="Tick first" onPress={() => askTwice(t('dlg.deleteConfirm'), text, text, onOK, onCancel)} />
      <DemoButton title="No buttons" onPress={() => bare.current?.show()} />
      <DemoButton title="Failure" onPress={() => showFailure()} />
      {infoDialog}
      {longDialog}
      {confirmDialog}
      {doubleDialog}
      <CuteAlert ref={bare} title={title} withoutHeader>
        <DialogBody>
          <DialogMessage>{text}</DialogMessage>
        </DialogBody>
      </CuteAlert>
    </Specimen>
  )
}

function Entries({ report }: Reporting) {
  const { t } = useTrans()
  const [promptDialog, prompt] = usePromptDlg()
  // `showSign` is given once for both number buttons, while the unit, the limit and `floatBase`
  // come with each call.
  const [numberDialog, askNumber] = useNumberDlg({ showSign: true })
  // JSON keeps the type of the answer visible: the text 5 is reported in quotes, the number 5
  // without them.
  const onOK = (answer: unknown) => report(JSON.stringify(answer))
  // Returns a message for a text that is too long and undefined for one that may pass. Eight
  // characters pass, nine do not.
  const preCheck = (text: string) => (text.length > 8 ? t('dlg.exceedMaxValue') : undefined)
  const title = t('dlg.inputNumber')
  return (
    <Specimen title="Entries" row>
      <DemoButton
        title="Prompt"
        onPress={() => prompt({ title: t('common.name'), placeholder: t('dlg.pleaseInput'), onOK, preCheck })}
      />
      <DemoButton
        title="Weight"
        onPress={() => askNumber(title, 52.5, onOK, undefined, { unit: 'kg', maxValue: 300, floatBase: 100 })}
      />
      <DemoButton title="Whole number" onPress={() => askNumber(title, 5, onOK, undefined, { floatBase: 1 })} />
      {promptDialog}
      {numberDialog}
    </Specimen>
  )
}

function Stores({ report }: Reporting) {
  const [miDialog, askMi] = useMiStoreConfirm()
  const [appDialog, askApp] = useAppStoreConfirm()
  // Here the general hook is given the dialog component and no preset props. It yields the same
  // kind of pair as the two ready-made hooks above.
  const [jumpDialog, askJump] = useMountedDialog(StoreJumpConfirm, {})
  // The three dialogs share this handler, so the report shows that a store was accepted, but not
  // which one.
  const onOK = () => report('store')
  return (
    <Specimen title="Stores" row>
      <DemoButton title="Mi Store" onPress={() => askMi('Tessamoor', onOK)} />
      <DemoButton title="App Store" onPress={() => askApp('Tessamoor', onOK)} />
      <DemoButton title="Store jump" onPress={() => askJump('Tessamoor', onOK)} />
      {miDialog}
      {appDialog}
      {jumpDialog}
    </Specimen>
  )
}
