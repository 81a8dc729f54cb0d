import { startService, type Service } from '../service/server';
import { printSms } from '../service/sms';

const portOfDomain = process.env.EXPO_PUBLIC_SERVICE_DOMAIN?.match(/:(\d+)$/)?.[1];

export const SERVICE_PORT = Number(process.env.PORT ?? portOfDomain ?? 8080);

/**
 * Starts the stand-in service on `SERVICE_PORT`, for `npm start` and `npm run dev`. If another program uses that port, the
 * process exits with a message.
 */
export async function startServiceOrExit(webRoot?: string): Promise<Service> {
  try {
    const service = await startService({ port: SERVICE_PORT, webRoot });
    printSms(service);
    return service;
  } catch (failure) {
    if ((failure as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw failure;
    console.error(
      `Port ${SERVICE_PORT} is taken by another program. PORT=${SERVICE_PORT + 10} in front of the command takes another.`,
    );
    process.exit(1);
  }
}
