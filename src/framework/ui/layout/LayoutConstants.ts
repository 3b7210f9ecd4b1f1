/** The same in every window. */
export const LayoutConstants = {
  pageMargin: 30,
  pageMarginBottom: 40,
  boxMargin: 20,
  boxSpace: 20,
  navBarMargin: 20,
  navBarHeight: 54,
  tabBarHeight: 75,
  swiperBarHeight: 40,
  swiperItemSpace: 20,
  swiperMargin: 30,
} as const
