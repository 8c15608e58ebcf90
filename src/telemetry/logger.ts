import { getErrorStatusCode } from 'src/foundation/appUtils';
import { packageManifest } from 'src/foundation/settings';
import { device } from 'src/platform/device';
import { postAnalyticsError } from './collector';
import { session } from './session';
import { type LogPayload, TelemetryClient } from './telemetryClient';
import { propertiesOf, toText } from './toText';

export const LogLevel = {
  Error: 'Error',
  Warning: 'Warning',
  Info: 'Info',
  Debug: 'Debug',
} as const;

type Event = { statusCode?: number; [member: string]: unknown };

/**
 * Sends remote log records. Nobody waits for one and none can fail a caller: before sign-in, when no record could be
 * signed, nothing happens.
 */
export class LoggerClient {
  private static loggerClient: LoggerClient | undefined;

  private readonly telemetryClient = new TelemetryClient();

  /** Made with the first record, and knows the feature flags of that moment. */
  static getLoggerClient(): LoggerClient {
    LoggerClient.loggerClient ??= new LoggerClient();
    return LoggerClient.loggerClient;
  }

  async debug(msg: string): Promise<void> {
    await this.write({ msg, logLevel: LogLevel.Debug });
  }

  async info(msg: string): Promise<void> {
    await this.write({ msg, logLevel: LogLevel.Info });
  }

  async warn(msg: string, event?: Event): Promise<void> {
    await this.write({ msg, logLevel: LogLevel.Warning, ...(event && describe(event)) });
  }

  /** With a flag on, the errors of key sessions go to analytics instead, except those of one region's users. */
  async error(msg: string, errorObject?: unknown, requestUrl?: string): Promise<void> {
    const toAnalytics = this.telemetryClient.enableSendErrorToAnalytics && session.getKeySession();
    // A failed call may come as its response, which has no status of its own to list.
    const details = errorObject
      ? { ...describe(propertiesOf(errorObject)), statusCode: getErrorStatusCode(errorObject) }
      : {};
    await this.write({ msg, logLevel: LogLevel.Error, requestUrl, ...details }, async (record) => {
      const claims = await session.fetchTokenDetails();
      if (!toAnalytics || claims?.issuer_region === 'PHX') return this.log(record);
      const location = msg.split(' ').at(-1) as string;
      return postAnalyticsError(errorObject as object | undefined, location, record);
    });
  }

  async getBaseLogPayload(): Promise<LogPayload> {
    const claims = await session.fetchTokenDetails();
    if (!claims) throw new Error('Nobody is signed in.');
    const { tenant, tenant_name } = claims;
    return {
      sessionId: await TelemetryClient.getSessionId(),
      ts: Date.now(),
      msg: '',
      logLevel: '',
      event: '',
      origin: `KYR_Mobile_App_${this.telemetryClient.env.enableLogging?.toLowerCase()}`,
      tenantName: tenant_name,
      operateTenantId: tenant,
      operateTenantName: tenant_name,
      environment: await device.model().catch((error) => {
        console.log(error);
        return undefined;
      }),
      statusCode: undefined,
      requestUrl: '',
    };
  }

  /** Adds the app's version to the record's event and posts it. */
  log(record: LogPayload | undefined): void {
    if (!record?.msg) return;
    const event = { ...(record.event && JSON.parse(record.event)), version: packageManifest.version };
    this.telemetryClient.postLog({ ...record, event: JSON.stringify(event) });
  }

  private async write(
    fields: Partial<LogPayload>,
    send: (record: LogPayload) => unknown = (record) => this.log(record),
  ): Promise<void> {
    try {
      await send({ ...(await this.getBaseLogPayload()), ...fields });
    } catch {
      // Without a session there is nothing to sign with.
    }
  }
}

/** What a record says about an event or an error. */
function describe(event: Event): Partial<LogPayload> {
  try {
    return { event: toText(event), statusCode: getErrorStatusCode(event) };
  } catch (error) {
    console.log(error);
    return {};
  }
}

type Members = Record<string, unknown>;

/** Debug records for the tenancies and users that the feature flags list; silent for everyone else. */
export class UserInfoBasedLoggerClient {
  private static instance: UserInfoBasedLoggerClient | undefined;

  private enableExtraLogging = false;
  private readonly tenantKyridsWithExtraLogging: Set<string>;
  private readonly userKyridsWithExtraLogging: Set<string>;

  private constructor(tenantKyrids: string[] = [], userKyrids: string[] = []) {
    this.tenantKyridsWithExtraLogging = new Set(tenantKyrids);
    this.userKyridsWithExtraLogging = new Set(userKyrids);
  }

  /** The lists of the first call stay. */
  static getInstance(tenantKyrids?: string[], userKyrids?: string[]): UserInfoBasedLoggerClient {
    UserInfoBasedLoggerClient.instance ??= new UserInfoBasedLoggerClient(tenantKyrids, userKyrids);
    return UserInfoBasedLoggerClient.instance;
  }

  /** Turns extra logging on for a listed tenancy or user. Only `clearUserInfo` turns it off. */
  updateUserInfo(tenantKyrid?: string, userKyrid?: string): void {
    if (
      this.tenantKyridsWithExtraLogging.has(tenantKyrid ?? '') ||
      this.userKyridsWithExtraLogging.has(userKyrid ?? '')
    ) {
      this.enableExtraLogging = true;
    }
  }

  clearUserInfo(): void {
    this.enableExtraLogging = false;
  }

  /** A long message may be given as a function, which runs only when it is sent. */
  log(message: string | (() => string)): void {
    if (!this.enableExtraLogging) return;
    LoggerClient.getLoggerClient().debug(typeof message === 'string' ? message : message());
  }

  /** Tells which props and which members of the state a component got anew. */
  logUpdate(
    component: string,
    previousProps: object,
    previousState: object,
    props: object,
    state: object,
  ): void {
    if (!this.enableExtraLogging) return;
    const changedProps = changes(previousProps as Members, props as Members);
    const changedState = changes(previousState as Members, state as Members);
    const text =
      (changedProps && `Props : ${changedProps} ; `) + (changedState && `State : ${changedState} ;`);
    if (text) this.log(`${component} updated with ${text}`);
  }
}

function changes(before: Members, now: Members): string {
  const changed = Object.entries(now ?? {}).filter(([name, value]) => value !== before?.[name]);
  if (!changed.length) return '';
  try {
    return toText(Object.fromEntries(changed));
  } catch {
    // A member that contains itself has no JSON text; its name still helps.
    return toText(changed.map(([name]) => name));
  }
}
