import type { ServerFlag } from '@/core/api/isYes';
import type { APPLE, AUTH_TYPE, KAKAO, KAVRIN } from '@/core/config/constants';

export type SocialPlatform = typeof KAKAO | typeof APPLE;
/** The platforms with which members can sign in. `KAVRIN` stands for an e-mail address and a password. */
export type SignInPlatform = SocialPlatform | typeof KAVRIN;

/** The server's answer to every successful sign-in. */
export type LoginRecord = {
  kavrin_token: string;
  nickname: string | null;
  id_user: number;
  /** Set if the app should remind the member to change the password. */
  password_update_check: ServerFlag;
  auth: (typeof AUTH_TYPE)[keyof typeof AUTH_TYPE];
  /** The date on which the member's identity was checked. Empty if it was not. */
  certified_data: string;
  /** Set if the member has no password, and can sign in only through a social platform. */
  isSocialOnly: ServerFlag;
  platform: SignInPlatform[];
};

/** Somebody uses a social login for the first time, but already has an account. This is that account. */
type ExistingAccount = {
  /**
   * If the existing account is an e-mail account, the platform that was just used. Otherwise, the account's platform.
   */
  platform: SocialPlatform;
  /** The person's address on that platform. */
  email: string;
  createdAt: string;
  idUser: number;
  /** The address of the existing account. Set only if that is an e-mail account. */
  kavrinEmail?: string | null;
};

/**
 * The server's answer to a social login. 600: the member is signed in. 601: there is no account yet. 602: the person
 * already has another account.
 */
export type SsoLoginResponse =
  | { status: 600; result: LoginRecord }
  | { status: 601; result: { platform: SocialPlatform; email: string } }
  | { status: 602; result: ExistingAccount };

export type LinkedPlatform = { platform: SignInPlatform; isSocialOnly: ServerFlag };

export type SignUpRecord = {
  sns_type: number;
  email: string;
  /** Only for an e-mail account. */
  password?: string;
  phone: string;
  name?: string;
  nickname: string;
  birth_date?: string;
  location: string;
  buy_count: number;
  gender?: string;
  is_new?: boolean;
  /** The ID of the guest who has requested consultations with the new member's phone number. */
  id_user_guest?: number | null;
  device_type?: string;
  device_id?: string | null;
  platform?: string;
};
