import { randomUUID } from 'node:crypto';

import type {
  fetchKakaoLogin,
  fetchSocialSyncAccount,
  fetchSocialSyncState,
  fetchSocialUserInfo,
  fetchSSONonce,
  requestSocialLoginSync,
} from '@/accounts/authApi';
import type { SocialPlatform, SsoLoginResponse } from '@/accounts/types';

import data from '../data/members.json';
import { bare, on, refuseNewer, result, type Answer, type Feature, type ServiceRequest } from '../http';
import {
  accountOn,
  toLoginRecord,
  getMainAccount,
  findSignedInMember,
  membersOf,
  findMemberByAccount,
  timeMinutesAgo,
  type Member,
} from '../members';
import { createServiceState } from '../memory';

/** A person as Kakao or Apple knows them. `token` is what the platform's SDK hands to the app. */
type Identity = { platform: SocialPlatform; token: string; email: string; samePersonAsMemberId?: number };

const identities = data.socialIdentities as Identity[];

const openNoncesOf = createServiceState(() => new Set<string>());
const usedTokensOf = createServiceState(() => new Set<string>());

const refuseSignIn = (status: number, message: string) => refuseNewer(status, status, message);

const UNKNOWN_IDENTITY = refuseSignIn(400, '소셜 계정을 확인할 수 없습니다.');

const unlessWithdrawn = (member: Member | undefined) => (member?.state === 'withdrawn' ? undefined : member);

const findMemberById = (request: ServiceRequest, id: unknown) =>
  unlessWithdrawn(membersOf(request).find((member) => member.id === Number(id)));

const findIdentityOwner = (request: ServiceRequest, { platform, email }: Identity) =>
  unlessWithdrawn(findMemberByAccount(request, platform, email));

/** A locked member stays out, whatever the way in. */
const replyUnlessLocked = ({ signInRefusal }: Member, reply: Answer) =>
  signInRefusal ? refuseSignIn(signInRefusal.status, signInRefusal.message) : reply;

/** The app writes its form bodies without percent-encoding: a "+" in an address is one. */
const readFormField = ({ body }: ServiceRequest, name: string) =>
  new RegExp(`(?:^|&)${name}=([^&]*)`).exec(String(body ?? ''))?.[1];

const createLoginOutcome = (body: SsoLoginResponse) => bare<typeof fetchKakaoLogin>(body);

function signInWithIdentity(request: ServiceRequest, platform: SocialPlatform, token: unknown): Answer {
  const identity = identities.find((known) => known.platform === platform && known.token === token);
  if (!identity) return UNKNOWN_IDENTITY;
  const { email } = identity;

  const owner = findIdentityOwner(request, identity);
  if (owner)
    return replyUnlessLocked(
      owner,
      createLoginOutcome({ status: 600, result: toLoginRecord(owner, request) }),
    );

  const samePerson = findMemberById(request, identity.samePersonAsMemberId);
  if (!samePerson) return createLoginOutcome({ status: 601, result: { platform, email } });

  const kavrinEmail = accountOn(samePerson, 'KAVRIN')?.email;
  const own = getMainAccount(samePerson).platform;
  const existing = {
    // An e-mail account can be linked to the new identity. A social one is to be used as it is.
    platform: kavrinEmail || own === 'KAVRIN' ? platform : own,
    email,
    createdAt: timeMinutesAgo(samePerson.joinedMinutesAgo),
    idUser: samePerson.id,
    kavrinEmail,
  };
  return createLoginOutcome({ status: 602, result: existing });
}

/** The request carries no proof of its own, so only the link that a sign-on would offer is made. */
function linkIdentity(request: ServiceRequest): Answer {
  const member = findMemberById(request, readFormField(request, 'idUser'));
  const identity = identities.find(
    ({ platform, email }) =>
      platform === readFormField(request, 'platform') && email === readFormField(request, 'email'),
  );
  if (!member || identity?.samePersonAsMemberId !== member.id) return UNKNOWN_IDENTITY;
  const { platform, email } = identity;
  if (!accountOn(member, platform))
    member.accounts.push({ platform, email, main: false, linkedMinutesAgo: 0 });
  return replyUnlessLocked(member, result<typeof requestSocialLoginSync>(toLoginRecord(member, request)));
}

/**
 * The end of a sign-in in a browser: "/login?token=kakao-member". Each text works once; more of them
 * are made with a dot and anything after it, "kakao-member.2".
 */
function redeemOneTimeToken(request: ServiceRequest): Answer {
  const oneTimeToken = request.query.get('nonce') ?? '';
  const identity = identities.find(({ token }) => token === oneTimeToken.split('.')[0]);
  const owner = identity && findIdentityOwner(request, identity);
  if (!owner || usedTokensOf(request).has(oneTimeToken))
    return refuseSignIn(401, '만료된 로그인 요청입니다.');
  usedTokensOf(request).add(oneTimeToken);
  return replyUnlessLocked(owner, result<typeof fetchSocialUserInfo>(toLoginRecord(owner, request)));
}

/** Members ask about themselves only. */
const requireOwnUserId =
  (handle: (member: Member, request: ServiceRequest) => Answer) => (request: ServiceRequest) => {
    const member = findSignedInMember(request);
    if (!member) return refuseSignIn(401, '로그인이 필요합니다.');
    return request.query.get('idUser') === String(member.id)
      ? handle(member, request)
      : refuseSignIn(403, '다른 회원의 정보입니다.');
  };

export const socialSignIn: Feature = [
  on('newer', 'GET', 'api/auth/login', redeemOneTimeToken),
  on('newer', 'GET', 'api/auth/sso/kakao/kavrin/login', (request) =>
    signInWithIdentity(request, 'KAKAO', request.query.get('token')),
  ),
  on('newer', 'GET', 'api/auth/sso/nonce', (request) => {
    const nonce = randomUUID();
    openNoncesOf(request).add(nonce);
    return result<typeof fetchSSONonce>(nonce);
  }),
  on('newer', 'POST', 'api/auth/sso/apple/app', (request) =>
    openNoncesOf(request).delete(request.query.get('nonce') ?? '')
      ? signInWithIdentity(request, 'APPLE', readFormField(request, 'id_token'))
      : UNKNOWN_IDENTITY,
  ),
  on('newer', 'POST', 'api/auth/sso/sync', linkIdentity),
  on(
    'newer',
    'DELETE',
    'api/auth/sso/unlink',
    requireOwnUserId((member, { query }) => {
      const account = accountOn(member, query.get('platform') ?? '');
      if (!account || account.main) return refuseSignIn(400, '연결을 해제할 수 없는 계정입니다.');
      member.accounts = member.accounts.filter((other) => other !== account);
      return result<null>(null);
    }),
  ),
  on(
    'newer',
    'GET',
    'api/auth/sso/sync/state',
    requireOwnUserId(({ accounts }) =>
      result<typeof fetchSocialSyncState>({
        platformList: accounts.map(({ platform, main }) => ({
          platform,
          isSocialOnly: main && platform !== 'KAVRIN',
        })),
      }),
    ),
  ),
  on(
    'newer',
    'GET',
    'api/auth/sso/sync/account',
    requireOwnUserId((member) => {
      const { email, platform } = getMainAccount(member);
      return result<typeof fetchSocialSyncAccount>({ email, platform });
    }),
  ),
];
