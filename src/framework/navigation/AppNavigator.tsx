import { DefaultTheme, NavigationContainer } from '@react-navigation/native'
import {
  CardStyleInterpolators,
  createStackNavigator,
  type StackHeaderProps,
  type StackNavigationOptions,
} from '@react-navigation/stack'
import type { ComponentType } from 'react'
import { Easing } from 'react-native'

import { clipped, detachesCoveredScreens, ownLayer } from '@/platform/visibility'
import { getBaseColor } from '@/resources/colors'

import type { RouteName } from '../catalogue'
import { useLanguage } from '../i18n/I18nCore'
import { HeaderBar } from '../ui/header/HeaderBar'
import { BackKeyLevel } from '../ui/overlay/BackKeyStack'
import { useBackKey } from '../ui/overlay/useBackKey'
import { DoubleTapGuard } from './DoubleTapGuard'
import { navigationRef } from './navigationRef'
import type { PageInfo } from './pages'
import { ScreenBody } from './ScreenBody'
import { SlideCover } from './SlideCover'

interface AppNavigatorProps {
  index: RouteName
  pages: readonly PageInfo[]
  /** Drawn over each screen, and moving with it. */
  Cover?: ComponentType<{ route: string }>
  onReady: () => void
}

const Stack = createStackNavigator()

/** The stack that holds every screen. Routes stay out of the page's address, since their parameters hold records. */
export function AppNavigator({ index, pages, Cover, onReady }: AppNavigatorProps) {
  const language = useLanguage()
  useBackKey(goBack, true, BackKeyLevel.Navigator)

  return (
    <NavigationContainer ref={navigationRef} theme={theme} documentTitle={{ enabled: false }} onReady={onReady}>
      <DoubleTapGuard>
        <Stack.Navigator
          initialRouteName={index}
          screenOptions={screenOptions}
          screenLayout={({ route, children }) => (
            // Only the screen's cover fills its parent. The header's parent has no height of its own to fill.
            <SlideCover style={{ flex: 1 }}>
              <ScreenBody>{children}</ScreenBody>
              {Cover && <Cover route={route.name} />}
            </SlideCover>
          )}
          detachInactiveScreens={detachesCoveredScreens}
        >
          {pages.map(({ name, getComponent, options: { getTitle, ...options } }) => (
            <Stack.Screen
              key={`page-${name}`}
              name={name}
              // `PageInfo` has already paired each screen and title with the parameters of its route.
              getComponent={getComponent as () => ComponentType}
              options={({ route }) => ({ title: getTitle?.(language, route.params as never), ...options })}
            />
          ))}
        </Stack.Navigator>
      </DoubleTapGuard>
    </NavigationContainer>
  )
}

function goBack(): boolean {
  if (!navigationRef.isReady() || !navigationRef.canGoBack()) return false
  navigationRef.goBack()
  return true
}

/** The same bar that screens with a header of their own draw. A screen adds to it through `setOptions`. */
function StackHeader({ options, navigation, back }: StackHeaderProps) {
  const canGoBack = back !== undefined
  return (
    <HeaderBar
      title={options.title}
      onBack={canGoBack ? () => navigation.isFocused() && navigation.goBack() : undefined}
      left={options.headerLeft?.({ canGoBack })}
      right={options.headerRight?.({ canGoBack })}
    />
  )
}

const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: getBaseColor('White') } }

const slide = { animation: 'timing', config: { duration: 280, easing: Easing.bezier(0.2, 0.8, 0.2, 1) } } as const

const screenOptions: StackNavigationOptions = {
  header: (props) => (
    <SlideCover>
      <StackHeader {...props} />
    </SlideCover>
  ),
  headerMode: 'screen',
  animation: 'slide_from_right',
  cardStyleInterpolator: CardStyleInterpolators.forHorizontalIOS,
  transitionSpec: { open: slide, close: slide },
  cardStyle: { ...ownLayer, ...clipped },
}
