import data from './data/members.json';
import { refuse, type ServiceReply, type ServiceRequest } from './http';
import { remembered } from './memory';

type Account = { platform: string; email: string };

export type Member = {
  id: number;
  nickname: string;
  authority: string;
  accounts: Account[];
  password?: string;
  certifiedDaysAgo?: number;
  remindPassword?: boolean;
  signInRefusal?: { status: number; message: string };
  testerUse?: string;
};

/** The members that every service starts with. */
export const readyMembers = data.members as readonly Member[];

/** The members as they are now, with those who have signed up since. */
export const membersOf = remembered(() => structuredClone(readyMembers) as Member[]);

const TOKEN = 'kavrin-member-';

/** Made from the member's id, so that browsers stay signed in when the service restarts. */
export const tokenOf = (member: Member) => TOKEN + member.id;

/** The member who sent the request, if its token is valid. Hosted pages get the token in other ways. */
export const memberOf = (
  request: ServiceRequest,
  token: string | null = request.headers.authorization?.replace('Bearer ', '') ?? null,
): Member | undefined =>
  membersOf(request).find((member) => tokenOf(member) === token && !member.signInRefusal);

/** A handler for members only: `forMember((member) => ok(…))`. Everybody else is refused. */
export const forMember =
  (handle: (member: Member, request: ServiceRequest) => ServiceReply | Promise<ServiceReply>) =>
  (request: ServiceRequest): ServiceReply | Promise<ServiceReply> => {
    const member = memberOf(request);
    return member ? handle(member, request) : refuse(401, '로그인이 필요합니다.');
  };

const DAY = 24 * 60 * 60 * 1000;

/** The data says how long ago things happened, so that it never looks old. */
export const dateDaysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString().slice(0, 10);
