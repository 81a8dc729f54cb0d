/** The company that runs the service. For a release, set these environment variables. The defaults are made up. */
export const OPERATOR = {
  name: process.env.EXPO_PUBLIC_OPERATOR_NAME ?? '주식회사 카브린',
  representative: process.env.EXPO_PUBLIC_OPERATOR_REPRESENTATIVE ?? '홍길동',
  businessNumber: process.env.EXPO_PUBLIC_OPERATOR_BUSINESS_NUMBER ?? '123-45-67890',
  mailOrderNumber: process.env.EXPO_PUBLIC_OPERATOR_MAIL_ORDER_NUMBER ?? '제2021-서울강남-00000호',
  address: process.env.EXPO_PUBLIC_OPERATOR_ADDRESS ?? '서울특별시 강남구 카브린로 12, 8층',
  phone: process.env.EXPO_PUBLIC_OPERATOR_PHONE ?? '02-0000-0000',
  email: process.env.EXPO_PUBLIC_OPERATOR_EMAIL ?? 'help@kavrin.example',
  /** The people who are responsible for personal data and for location data. The legal texts contain their names. */
  privacyOfficer: process.env.EXPO_PUBLIC_OPERATOR_PRIVACY_OFFICER ?? '김보호',
  locationOfficer: process.env.EXPO_PUBLIC_OPERATOR_LOCATION_OFFICER ?? '이위치',
} as const;
