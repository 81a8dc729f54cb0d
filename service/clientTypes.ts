import type { AxiosResponse } from 'axios';

/** What a request function of the app resolves to, without failures. A type that is no function stays as it is. */
type Resolved<Client> = Client extends (...input: never[]) => Promise<infer Reply>
  ? Exclude<Reply, Error | null | undefined>
  : Client;

type Unpacked<Reply> = Reply extends AxiosResponse<infer Body> ? NonNullable<Body> : Reply;

/**
 * The body that a request function of the app expects: `BodyFor<typeof fetchCafe>`. `Client` can also be the type of the
 * body itself, for requests that have no function of their own.
 */
export type BodyFor<Client> = Unpacked<Resolved<Client>>;

/**
 * The type of the field `Name` in the body that a request function expects. Many request functions return only this
 * field. Then it is the type of their whole result.
 */
export type PartFor<Client, Name extends string> = Name extends keyof BodyFor<Client>
  ? Required<BodyFor<Client>>[Name]
  : BodyFor<Client>;
