import { startService, type Service } from '../service/server';
import { printSms } from '../service/sms';

const portOfDomain = process.env.EXPO_PUBLIC_SERVICE_DOMAIN?.match(/:(\d+)$/)?.[1];

export const PORT = Number(process.env.PORT ?? portOfDomain ?? 8080);

/** Starts the stand-in service on the port that the commands share. */
export async function openService(webRoot?: string): Promise<Service> {
  try {
    const service = await startService({ port: PORT, webRoot });
    printSms(service);
    return service;
  } catch (failure) {
    if ((failure as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw failure;
    console.error(
      `Port ${PORT} is taken by another program. PORT=${PORT + 10} in front of the command takes another.`,
    );
    process.exit(1);
  }
}
