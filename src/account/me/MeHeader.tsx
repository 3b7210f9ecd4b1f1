import { useNavigation } from '@react-navigation/native'
import { StyleSheet, View } from 'react-native'

import { ReviewStatus } from '@/domain/account/profile'
import type { Navigation } from '@/framework/navigation/pages'
import { useRead } from '@/framework/store/hooks'
import { useHeaderTop } from '@/framework/ui/header/HeaderBar'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { UserAvatar } from '../screen/UserAvatar'
import { isShown } from '../service/profileRules'

/** Her avatar and name, which lead to the account screen. */
export function MeHeader() {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const top = useHeaderTop()
  const { isLogin, name, isNameReviewing, isWechatAvatarWithheld } = useRead(({ LoginService: login }) => ({
    isLogin: login.isLogin(),
    name: login.getUserName(),
    isNameReviewing: login.isLogin() && login.getUserNameStatus() === ReviewStatus.Reviewing,
    isWechatAvatarWithheld: login.isWechatLogin() && !isShown(login.getUserAvatarStatus()),
  }))

  return (
    <Touchable
      activeOpacity={1}
      onPress={() => navigation.navigate('UserInfoIndex', {})}
      style={[styles.header, { paddingTop: top + 16 }]}
    >
      <View>
        <UserAvatar size={60} />
        {isWechatAvatarWithheld && (
          <MyImage source={getBaseIcon('third-part', 'wechat-green-circular')} style={styles.mark} />
        )}
      </View>
      <View style={styles.words}>
        <VeltoText numberOfLines={2} style={styles.name}>
          {isNameReviewing ? t('login.nicknameReviewing') : name}
        </VeltoText>
        {!isLogin && <VeltoText style={styles.tip}>{t('login.clickToLogin')}</VeltoText>}
      </View>
      <MyImage source={getIcon('button-triangle-arrow-right')} style={styles.arrow} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  header: {
    ...BaseStyles.flexRowLeft,
    gap: 14,
    paddingHorizontal: LayoutConstants.boxMargin + 6,
    paddingBottom: 20,
    borderBottomWidth: 1,
    borderColor: getColor('Gray-15'),
    backgroundColor: getColor('White'),
  },
  mark: { position: 'absolute', right: -2, bottom: -2, width: 20, height: 20 },
  words: { flex: 1, gap: 2 },
  name: { ...getFont('Font-16B-Black20'), textAlign: 'left' },
  tip: { ...getFont('Font-12N-Gray50'), textAlign: 'left' },
  arrow: { width: 7, height: 14, marginRight: 15 },
})
