/** After a login, the app can return to one of these hosted pages. `navigateAfterLogin` opens them. */
export const LOGIN_RETURN_PAGES = {
  floodCar: 'floodCarLogin',
  sellMyCar: 'sell-my-car',
  autoCashback: 'auto-cashback',
} as const;

export type LoginReturnPage = (typeof LOGIN_RETURN_PAGES)[keyof typeof LOGIN_RETURN_PAGES];
