/** What a login can return to beside the routes. `navigateAfterLogin` knows what each one means. */
export const LOGIN_RETURN_PAGES = {
  floodCar: 'floodCarLogin',
  sellMyCar: 'sell-my-car',
  autoCashback: 'auto-cashback',
} as const;

export type LoginReturnPage = (typeof LOGIN_RETURN_PAGES)[keyof typeof LOGIN_RETURN_PAGES];
