import { useEffect, useEffectEvent, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { useMember } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { log } from '@/framework/util/log'
import { photos } from '@/platform/photos'
import type { PhotoSource } from '@/platform/photos/types'
import { BaseStyles } from '@/resources/BaseStyles'
import { useTrans } from '@/texts/AppI18n'

import { failUnopened, getFailureText } from '../failureText'
import { ImageSourceCard } from './ImageSourceCard'
import { Intro } from './Intro'
import { RecognitionPopup } from './RecognitionPopup'
import { usePickedPhoto } from './usePickedPhoto'
import { useRecognition } from './useRecognition'
import { useSourceAction } from './useSourceAction'

/** She picks or takes a photo of her old calendar. It leaves the phone only when she starts the recognition. */
export function ImagePeriodImport({ navigation }: ScreenProps<'ImagePeriodImport'>) {
  const { t } = useTrans()
  const [infoDialog, inform] = useInfoDlg()
  const picked = usePickedPhoto()
  // The picture is this member's, also when the sign-in or another phone makes somebody else current.
  const [opened] = useState(useMember())
  const memberKey = useRead((app) => opened && app.MemberService.findSameMember(opened)?.recordKey)
  // A sign-in without a merge leaves her other members behind. The picture must not go to whoever is current then.
  const hasMembers = useRead((app) => app.MemberService.getLocalMembers().length > 0)
  const isLeftBehind = !!opened && !memberKey && hasMembers
  useEffect(() => {
    if (isLeftBehind) navigation.goBack()
  }, [navigation, isLeftBehind])
  const { usage, refreshUsage, isRunning, recognize } = useRecognition(memberKey)
  const showError = (error: unknown) => inform(t('ai.operationFailed'), getFailureText(error))

  async function pick(source: PhotoSource) {
    if (source === 'camera' && !(await photos.requestCameraPermission())) {
      return inform(t('ai.cameraPermissionTitle'), t('ai.cameraPermissionDenied'))
    }
    await refreshUsage()
    const uri = navigation.isFocused() && (await photos.pick(source).catch(failUnopened))
    if (uri) picked.show({ uri, source })
  }

  // The camera can need so much memory that Android ends the application behind it. She then finds her photo here.
  const showLostPhoto = useEffectEvent(async () => {
    const uri = await photos.takeLost()
    if (!uri) return
    await refreshUsage()
    picked.show({ uri, source: 'camera' })
  })
  useEffect(() => void showLostPhoto().catch(() => log.error('a photo from before the start could not be read')), [])

  const [gate, onSource] = useSourceAction((source) => pick(source).catch(showError))

  async function start(uri: string) {
    if (usage.used >= usage.total) return inform(t('ai.operationFailed'), t('ai.imageUsageLimitReached', { ...usage }))
    const records = await recognize(uri)
    if (!records) return
    if (!records.length) return inform(t('ai.noRecordsTitle'), t('ai.noRecordsDesc'))
    picked.hide()
    if (navigation.isFocused()) navigation.push('ImagePeriodImportResult', { records, memberKey })
  }

  return (
    <ScrollView style={BaseStyles.basePage} contentContainerStyle={styles.content}>
      <Intro />
      <View style={styles.sources}>
        <ImageSourceCard source="gallery" onPress={onSource} />
        <ImageSourceCard source="camera" onPress={onSource} />
      </View>
      <RecognitionPopup
        photo={picked.photo}
        visible={picked.isShown}
        usage={usage}
        isRunning={isRunning}
        onRepick={onSource}
        onStart={(uri) => void start(uri).catch(showError)}
        onClose={picked.hide}
        onDismiss={picked.forget}
      />
      {gate}
      {infoDialog}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  content: { gap: 16, padding: LayoutConstants.boxMargin, paddingBottom: 40 },
  sources: { flexDirection: 'row', gap: 16 },
})
