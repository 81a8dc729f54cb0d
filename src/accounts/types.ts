import type { APPLE, AUTH_TYPE, KAKAO, KAVRIN } from '@/core/config/constants';

export type SocialPlatform = typeof KAKAO | typeof APPLE;
/** How an account signs in. `KAVRIN` is the service's own e-mail account. */
export type SignInPlatform = SocialPlatform | typeof KAVRIN;

/** The server's answer to every successful sign-in. */
export type LoginRecord = {
  kavrin_token: string;
  nickname: string;
  id_user: number;
  /** The member is to be reminded to change the password. */
  password_update_check: boolean;
  auth: (typeof AUTH_TYPE)[keyof typeof AUTH_TYPE];
  /** The date of the member's identity check; empty for none. */
  certified_data: string;
  /** The account has no password of its own. */
  isSocialOnly: boolean;
  platform: SignInPlatform[];
};

/** An account that the person behind a social identity has already. */
type ExistingAccount = {
  /** The platform to continue with. */
  platform: SocialPlatform;
  /** The address of the social identity. */
  email: string;
  createdAt: string;
  idUser: number;
  /** Only when the existing account is an e-mail account. */
  kavrinEmail?: string | null;
};

/** What a social sign-on comes to: signed in, no account yet, or an account of the same person. */
export type SsoLoginResponse =
  | { status: 600; result: LoginRecord }
  | { status: 601; result: { platform: SocialPlatform; email: string } }
  | { status: 602; result: ExistingAccount };

export type LinkedPlatform = { platform: SignInPlatform; isSocialOnly: boolean };

export type SignUpRecord = {
  sns_type: number;
  email: string;
  /** A social sign-up has none. */
  password?: string;
  phone: string;
  name?: string;
  nickname: string;
  birth_date?: string;
  location: string;
  buy_count: number;
  gender?: string;
  is_new?: boolean;
  /** The guest account that the new member takes over. */
  id_user_guest?: number | null;
  device_type?: string;
  device_id?: string | null;
  platform?: string;
};
