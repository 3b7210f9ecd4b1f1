import { StyleSheet, View } from 'react-native'

import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { PopupPanel } from '@/framework/ui/overlay/PopupPanel'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable, type TouchableProps } from '@/framework/ui/touch/Touchable'
import type { PhotoSource } from '@/platform/photos/types'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor, getColorWithOpacity } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon, type IconKey } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { importButton } from '../importButton'
import { ImageView } from './ImageView'
import type { PickedPhoto } from './usePickedPhoto'
import type { Usage } from './useRecognition'

interface RecognitionPopupProps {
  photo: PickedPhoto | undefined
  visible: boolean
  usage: Usage
  /** Until the answer or its time-out, nothing closes the popup or changes its photo. */
  isRunning: boolean
  onRepick: (source: PhotoSource) => void
  onStart: (uri: string) => void
  onClose: () => void
  onDismiss: () => void
}

export function RecognitionPopup({ photo, usage, isRunning, ...props }: RecognitionPopupProps) {
  const { t } = useTrans()
  const { screenHeight } = useLayout()
  if (!photo) return null

  const onClose = () => {
    if (!isRunning) props.onClose()
  }

  return (
    <PopupPanel label={t('ai.imageRecognition')} visible={props.visible} onClose={onClose} onDismiss={props.onDismiss}>
      <View style={styles.header}>
        <IconButton
          icon="edit"
          label={t('ai.edit')}
          disabled={isRunning}
          onPress={() => props.onRepick(photo.source)}
        />
        <VeltoText role="heading" style={getFont('Font-16B-Black40')}>
          {t('ai.imageRecognition')}
        </VeltoText>
        <IconButton icon="circle-cross" label={t('a11y.close')} disabled={isRunning} onPress={onClose} />
      </View>
      <View style={[styles.body, { height: Math.round(screenHeight * 0.58) }]}>
        <ImageView key={photo.uri} uri={photo.uri} style={styles.photoBox} imageStyle={styles.photo} />
        <View style={styles.band}>
          <VeltoText style={getFont('Font-12N-White')}>{t('ai.imageUsageHint', { ...usage })}</VeltoText>
        </View>
        <LoadingSpinner visible={isRunning} />
      </View>
      <BottomBtn
        title={t(isRunning ? 'ai.recognizing' : 'ai.startRecognition')}
        disabled={isRunning}
        btnStyle={importButton(!isRunning)}
        onPress={() => props.onStart(photo.uri)}
      />
    </PopupPanel>
  )
}

function IconButton({ icon, ...props }: TouchableProps & { icon: IconKey<'lineal-black'> }) {
  return (
    <Touchable {...props} style={[styles.iconButton, props.disabled && styles.inactive]}>
      <MyImage source={getBaseIcon('lineal-black', icon)} style={styles.icon} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  header: { ...BaseStyles.flexRowAdjust, paddingHorizontal: 4 },
  iconButton: { padding: 16 },
  icon: { width: 22, height: 22 },
  inactive: { opacity: 0.3 },
  body: { flexShrink: 1, backgroundColor: getColor('Gray-08') },
  photoBox: { flex: 1, margin: 16 },
  photo: { borderRadius: 8 },
  band: { paddingVertical: 7, paddingHorizontal: 16, backgroundColor: getColorWithOpacity('Black-40', 0.65) },
})
