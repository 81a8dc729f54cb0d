// Written by `npm run art` from art/app. Change the drawings there.
/* prettier-ignore */
export const compareShapes = {
  badge_high: { body: '<circle cx="12" cy="12" r="9.5" fill="#ef3333"/><path d="M12 16.5V8M8.3 11.5 12 7.7 15.7 11.5" fill="none" stroke="#fff" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/>' },
  badge_low: { body: '<circle cx="12" cy="12" r="9.5" fill="#ef3333"/><path d="M12 7.5V16M8.3 12.5 12 16.3 15.7 12.5" fill="none" stroke="#fff" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/>' },
  option_basic: { body: '<path d="M12 4a8 8 0 1 0 0 16 8 8 0 0 0 0-16z" fill="none" stroke="currentColor" stroke-width="2.2" stroke-linecap="round" stroke-linejoin="round"/>', color: '#ef3333' },
  option_unknown: { body: '<path d="M6 12h12" fill="none" stroke="currentColor" stroke-width="2.2" stroke-linecap="round" stroke-linejoin="round"/>', color: '#aeaeae' },
  risk_high: { body: '<circle cx="12" cy="12" r="9.5" fill="#ef3333"/><circle cx="8.8" cy="10" r="1.2" fill="#fff"/><circle cx="15.2" cy="10" r="1.2" fill="#fff"/><path d="M8 16.3c1-1.5 2.4-2.2 4-2.2s3 .7 4 2.2" fill="none" stroke="#fff" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"/>' },
  risk_low: { body: '<circle cx="12" cy="12" r="9.5" fill="#38c52f"/><circle cx="8.8" cy="10" r="1.2" fill="#fff"/><circle cx="15.2" cy="10" r="1.2" fill="#fff"/><path d="M8 14c1 1.5 2.4 2.3 4 2.3s3-.8 4-2.3" fill="none" stroke="#fff" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"/>' },
  risk_middle: { body: '<circle cx="12" cy="12" r="9.5" fill="#FF7A00"/><circle cx="8.8" cy="10" r="1.2" fill="#fff"/><circle cx="15.2" cy="10" r="1.2" fill="#fff"/><path d="M8.3 15H15.7" fill="none" stroke="#fff" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"/>' },
  swap_layers: { body: '<circle cx="12" cy="12" r="9.5" fill="#181818"/><path d="M8 9.3h7.3M13 7l2.5 2.3L13 11.6M16 14.7H8.7M11 12.4l-2.5 2.3L11 17" fill="none" stroke="#fff" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round"/>' },
};
