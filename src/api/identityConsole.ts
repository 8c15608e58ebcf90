/*
 * Describes the calls for users, groups, apps and grants as rows of one table and derives four
 * kinds of access from it. A request's fields fill the path placeholders, the listed query
 * parameters and the named body. Rows marked `raw` hand back the bare response, while the others
 * parse JSON and return it as `data`. The row keys become the method names, so renaming a key
 * changes the interface that callers use.
 */
import { BaseAPI, defineConsoleApi, type OperationRow } from './consoleApi';

/** The console's private API for the users of an identity domain. Its base path ends in "/20181127". */
const operations = {
  accessToken: { at: 'GET /accesstoken' },
  addUserToGroup: { at: 'POST /groups/{groupId}/members/{userId}', raw: true },
  createGroup: { at: 'POST /groups/', body: 'createGroupDetails!' },
  createUser: { at: 'POST /users', body: 'createUserDetails!' },
  deleteGroup: { at: 'DELETE /groups/{id}', raw: true },
  deleteUser: { at: 'DELETE /users/{id}', raw: true },
  deleteUserFromGroup: { at: 'DELETE /groups/{groupId}/members/{userId}', raw: true },
  getAccess: { at: 'GET /access' },
  getApp: { at: 'GET /apps/{id}' },
  getAppGrant: { at: 'GET /appgrants/{id}' },
  getAppRole: { at: 'GET /approles/{id}' },
  getGroup: { at: 'GET /groups/{id}' },
  getMe: { at: 'GET /me' },
  getUser: { at: 'GET /users/{id}' },
  grantsBulk: { at: 'POST /appgrants/bulk/', body: 'appGrantsBulkDetails!' },
  vUMAInstanceInfo: { at: 'GET /vuma/instanceinfo' },
  listAppGrants: { at: 'GET /appgrants/', query: 'limit page appId granteeId grantorId' },
  listAppRoles: { at: 'GET /approles/', query: 'limit page sortBy sortOrder displayName appId' },
  listApps: { at: 'GET /apps/', query: 'limit page sortBy sortOrder displayName' },
  listGroupMembers: { at: 'GET /groups/{id}/members', query: 'limit page sortBy sortOrder userName' },
  listGroups: { at: 'GET /groups/', query: 'limit page sortBy sortOrder displayName' },
  listUsers: { at: 'GET /users', query: 'limit page sortBy sortOrder userName' },
  meChangePassword: { at: 'POST /me/changepassword', body: 'meChangePasswordDetails!', raw: true },
  modifyGroupMembers: { at: 'PATCH /groups/{id}/members', body: 'modifyGroupUsersDetails!' },
  resetPassword: { at: 'POST /users/{id}/resetpassword' },
  updateGroup: { at: 'PUT /groups/{id}', body: 'updateGroupDetails!' },
  updateMe: { at: 'PUT /me', body: 'updateMeDetails!' },
  updateUser: { at: 'PUT /users/{id}', body: 'updateUserDetails!' },
  validatePassword: { at: 'POST /users/{id}/validatepassword', body: 'validatePasswordDetails!' },
} as const satisfies Record<string, OperationRow>;

const api = defineConsoleApi(operations, BaseAPI);
/**
 * Builds the `Request` without sending it, which also skips the interceptors.
 */
export const ConsoleVUMAApiRequestCreator = api.requestCreator;
export const ConsoleVUMAApiFp = api.fp;
/**
 * Binds transport, base path and config once and returns plain functions, so unlike the class
 * methods these can be detached. It applies no config defaults.
 */
export const ConsoleVUMAApiFactory = api.factory;
export const ConsoleVUMAApi = api.Api;
/**
 * Shares its name with the class constant, so one import serves as both constructor and instance
 * type.
 */
export type ConsoleVUMAApi = InstanceType<typeof ConsoleVUMAApi>;
export { BaseAPI };
