import data from './data/members.json';
import { createRoute, refuse, type Answer, type Role, type ServiceRequest, toYesNo } from './http';
import { dateDaysAgo } from './koreanTime';
import { createServiceState } from './memory';
import { toDigits } from './sms';

export type Platform = 'KAVRIN' | 'KAKAO' | 'APPLE';

/** An e-mail or social account that a member can sign in with. The member has signed up with the main account. */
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
  /** The names of the push settings that the member has switched off. */
  pushOff: string[];
  referralCode: string;
  blockedMemberIds?: number[];
  /** The guest whose consultations the member took over at the sign-up. */
  formerGuestId?: number;
  certifiedDaysAgo?: number;
  withdrawnDaysAgo?: number;
  remindPassword?: boolean;
  /** The answer when a locked or withdrawn member signs in. The member's token is refused, too. */
  signInRefusal?: { status: number; message: string };
  /** Set for suspended members, who can sign in and read, but not write. */
  suspension?: { endsInDays: number; message: string };
  estimateNews?: number;
  chatNews?: number;
  testerUse?: string;
};

/** The members in the sample data. Each service starts with a copy of them. */
export const initialMembers = data.members as readonly Member[];

/** The members of the running service, also those who have signed up since its start. */
export const membersOf = createServiceState(() => structuredClone(initialMembers) as Member[]);

const TOKEN_PREFIX = 'kavrin-member-';

/** The running service, or a request to it. */
type WithMemory = Pick<ServiceRequest, 'memory'>;

/**
 * The key of a counter in the service's memory: how often all sessions were ended. Browser tests load this module twice,
 * and both copies must find the same counter. `createServiceState` would create one for each copy.
 */
const GENERATION_KEY = 'ended sessions';
const getSessionGeneration = ({ memory }: WithMemory) => Number(memory.get(GENERATION_KEY) ?? 0);

/** Ends all sessions: the service refuses all present tokens, and members get a new token when they sign in again. */
export function endSessions(sender: WithMemory): void {
  sender.memory.set(GENERATION_KEY, getSessionGeneration(sender) + 1);
}

/**
 * The member's token. It is made from the member's id, so that browsers stay signed in when the service restarts. Only
 * after `endSessions` does it depend on the running service, the `sender`.
 */
export function getMemberToken(member: Member, sender?: WithMemory): string {
  const generation = sender ? getSessionGeneration(sender) : 0;
  return TOKEN_PREFIX + member.id + (generation ? `.${generation}` : '');
}

/**
 * The member who has sent the request; undefined without a valid token. The token is in the `authorization` header.
 * Hosted pages get it in the query or in a cookie: they pass it as `token`.
 */
export const findSignedInMember = (
  request: ServiceRequest,
  token: string | null = request.headers.authorization?.replace('Bearer ', '') ?? null,
): Member | undefined =>
  membersOf(request).find((member) => getMemberToken(member, request) === token && !member.signInRefusal);

type MemberHandler = (member: Member, request: ServiceRequest) => Answer;

/** Wraps a handler that gets the signed-in member. Requests without a valid token are refused. */
export const requireMember =
  (handle: MemberHandler) =>
  (request: ServiceRequest): Answer => {
    const member = findSignedInMember(request);
    return member ? handle(member, request) : refuse(401, '로그인이 필요합니다.');
  };

/** Creates a route for members only: `createMemberRoute('main', 'POST', 'v7/app/auth/logout', (member) => …)`. */
export const createMemberRoute = (role: Role, method: string, path: string, handle: MemberHandler) =>
  createRoute(role, method, path, requireMember(handle));

const SUSPENDED_ERROR_CODE = 206;

/** The refusal if a suspended member wants to write something; undefined for all other members. */
export const getSuspensionRefusal = ({ suspension }: Member) =>
  suspension && refuse(403, suspension.message, SUSPENDED_ERROR_CODE);

export const timeMinutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();

export const getCertifiedDate = ({ certifiedDaysAgo }: Member) =>
  certifiedDaysAgo === undefined ? '' : dateDaysAgo(certifiedDaysAgo);

export const findAccount = (member: Member, platform: string) =>
  member.accounts.find((account) => account.platform === platform);

export const getMainAccount = ({ accounts }: Member) => accounts.find(({ main }) => main) ?? accounts[0]!;

/** The member with this account. If somebody has withdrawn and signed up again, this is the new member. */
export const findMemberByAccount = (request: ServiceRequest, platform: string, email: unknown) =>
  membersOf(request).findLast((member) =>
    member.accounts.some((account) => account.platform === platform && account.email === email),
  );

/** The member with this phone number, with or without hyphens. Members who have withdrawn are not found. */
export const findMemberByPhone = (request: ServiceRequest, phone: unknown) =>
  membersOf(request).find(
    (member) => member.state !== 'withdrawn' && toDigits(member.phone) === toDigits(phone),
  );

/** The answer to every successful sign-in. */
export const toLoginRecord = (member: Member, request: ServiceRequest) => ({
  kavrin_token: getMemberToken(member, request),
  nickname: member.nickname,
  id_user: member.id,
  password_update_check: toYesNo(member.remindPassword),
  auth: member.authority,
  certified_data: getCertifiedDate(member),
  isSocialOnly: toYesNo(!findAccount(member, 'KAVRIN')),
  platform: member.accounts.map((account) => account.platform),
});
