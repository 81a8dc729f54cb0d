import data from './data/members.json';
import { on, refuse, type Answer, type Role, type ServiceRequest } from './http';
import { dateDaysAgo } from './koreanTime';
import { createServiceState } from './memory';
import { toDigits } from './sms';

export type Platform = 'KAVRIN' | 'KAKAO' | 'APPLE';

/** One way in which a member signs in. The main one is that of the sign-up. */
export type Account = { platform: Platform; email: string; main: boolean; linkedMinutesAgo: number };

export type Member = {
  id: number;
  nickname: string;
  level: number;
  activityPoint: number;
  authority: 'normal' | 'admin' | 'expert';
  state: 'active' | 'suspended' | 'locked' | 'withdrawn';
  joinedMinutesAgo: number;
  accounts: Account[];
  /** Null for a member who signs in through a social platform only. */
  password: string | null;
  /** With hyphens: "010-0000-0001". */
  phone: string;
  name: string | null;
  region: string | null;
  birthYear: number | null;
  gender: 'male' | 'female' | 'other';
  buyCount: number;
  ownedCars: { brand: string; model: string; year: number; grade?: string }[];
  /** The push settings that are off. */
  pushOff: string[];
  referralCode: string;
  blockedMemberIds?: number[];
  /** The guest whose consultations the member took over at the sign-up. */
  formerGuestId?: number;
  certifiedDaysAgo?: number;
  withdrawnDaysAgo?: number;
  remindPassword?: boolean;
  /** The answer to every sign-in of a locked or withdrawn member, whose token is void too. */
  signInRefusal?: { status: number; message: string };
  /** A suspended member signs in and reads, but may not write. */
  suspension?: { endsInDays: number; message: string };
  estimateNews?: number;
  chatNews?: number;
  testerUse?: string;
};

/** The members that every service starts with. */
export const readyMembers = data.members as readonly Member[];

/** The members as they are now, with those who have signed up since. */
export const membersOf = createServiceState(() => structuredClone(readyMembers) as Member[]);

const TOKEN_PREFIX = 'kavrin-member-';

/** The running service, or a request to it. */
type WithMemory = Pick<ServiceRequest, 'memory'>;

/** Kept under a name, not by `remembered`: the browser tests load a copy of this module of their own. */
const GENERATION_KEY = 'ended sessions';
const getSessionGeneration = ({ memory }: WithMemory) => Number(memory.get(GENERATION_KEY) ?? 0);

/** From now on every token that was given out is refused, and whoever signs in gets a new one. */
export const endSessions = (sender: WithMemory): void =>
  void sender.memory.set(GENERATION_KEY, getSessionGeneration(sender) + 1);

/** Made from the member's id, so that browsers stay signed in when the service restarts. */
export function tokenOf(member: Member, sender?: WithMemory): string {
  const ended = sender ? getSessionGeneration(sender) : 0;
  return TOKEN_PREFIX + member.id + (ended ? `.${ended}` : '');
}

/** The member who sent the request, if its token is valid. Hosted pages get the token in other ways. */
export const findSignedInMember = (
  request: ServiceRequest,
  token: string | null = request.headers.authorization?.replace('Bearer ', '') ?? null,
): Member | undefined =>
  membersOf(request).find((member) => tokenOf(member, request) === token && !member.signInRefusal);

type MemberHandler = (member: Member, request: ServiceRequest) => Answer;

/** A handler for members only. Everybody else is refused. */
export const requireMember =
  (handle: MemberHandler) =>
  (request: ServiceRequest): Answer => {
    const member = findSignedInMember(request);
    return member ? handle(member, request) : refuse(401, '로그인이 필요합니다.');
  };

/** A line for members only: `onMember('main', 'POST', 'v7/app/auth/logout', (member) => …)`. */
export const memberRoute = (role: Role, method: string, path: string, handle: MemberHandler) =>
  on(role, method, path, requireMember(handle));

const SUSPENDED_ERROR_CODE = 206;

/** Before anything is written. */
export const getSuspensionRefusal = ({ suspension }: Member) =>
  suspension && refuse(403, suspension.message, SUSPENDED_ERROR_CODE);

export const timeMinutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();

export const getCertifiedDate = ({ certifiedDaysAgo }: Member) =>
  certifiedDaysAgo === undefined ? '' : dateDaysAgo(certifiedDaysAgo);

export const accountOn = (member: Member, platform: string) =>
  member.accounts.find((account) => account.platform === platform);

export const getMainAccount = ({ accounts }: Member) => accounts.find(({ main }) => main) ?? accounts[0]!;

/** The owner of an address on a platform. A member who withdrew and joined again is found as the new one. */
export const findMemberByAccount = (request: ServiceRequest, platform: string, email: unknown) =>
  membersOf(request).findLast((member) =>
    member.accounts.some((account) => account.platform === platform && account.email === email),
  );

/** The member whose number this is now, written with or without hyphens. Who withdrew has given it up. */
export const findMemberByPhone = (request: ServiceRequest, phone: unknown) =>
  membersOf(request).find(
    (member) => member.state !== 'withdrawn' && toDigits(member.phone) === toDigits(phone),
  );

/** What every successful sign-in answers with. */
export const toLoginRecord = (member: Member, request: ServiceRequest) => ({
  kavrin_token: tokenOf(member, request),
  nickname: member.nickname,
  id_user: member.id,
  password_update_check: member.remindPassword ?? false,
  auth: member.authority,
  certified_data: getCertifiedDate(member),
  isSocialOnly: !accountOn(member, 'KAVRIN'),
  platform: member.accounts.map((account) => account.platform),
});
