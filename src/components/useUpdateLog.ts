import { useEffect, useRef } from 'react';
import { UserInfoBasedLoggerClient } from 'src/telemetry';
import { toText } from 'src/telemetry/toText';

/** For users with extra logging enabled: logs a screen's props on mount, and its changes on each later render. */
export function useUpdateLog(name: string, inputs: object, state: object) {
  const lastRender = useRef<{ inputs: object; state: object }>(undefined);
  useEffect(() => {
    const previous = lastRender.current;
    lastRender.current = { inputs, state };
    const logger = UserInfoBasedLoggerClient.getInstance();
    if (previous) logger.logUpdate(name, previous.inputs, previous.state, inputs, state);
    else logger.log(() => `${name} mounted with props : ${toText(inputs)}`);
  });
}
