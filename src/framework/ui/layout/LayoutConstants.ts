import { DeviceUtil } from '../../util/DeviceUtil'

const { width, height, isLongScreen } = DeviceUtil

/** Fixed at start, from the size of the window. */
export const LayoutConstants = {
  pageMargin: 30,
  pageMarginBottom: 40,
  boxMargin: 20,
  boxSpace: 20,
  navBarMargin: 20,
  navBarHeight: 54,
  navBarMarginTop: isLongScreen ? 40 : 25,
  tabBarHeight: 75,
  swiperBarHeight: 40,
  swiperItemSpace: 20,
  swiperMargin: 30,
  screenWidth: width,
  screenHeight: height,
  modalWidth: Math.max(270, width - 150),
} as const
