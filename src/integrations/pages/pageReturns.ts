/** What a login can return to beside the routes. `landAfterLogin` knows what each one means. */
export const PAGE_RETURNS = {
  floodCar: 'floodCarLogin',
  sellMyCar: 'sell-my-car',
  autoCashback: 'auto-cashback',
} as const;

export type PageReturn = (typeof PAGE_RETURNS)[keyof typeof PAGE_RETURNS];
