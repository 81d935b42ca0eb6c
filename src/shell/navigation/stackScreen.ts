import type { ParamListBase } from "@react-navigation/native";
import type { NativeStackScreenProps } from "@react-navigation/native-stack";
import type { ComponentType } from "react";
import type { RouteOptions, RouteRecord } from "@/common/navigation/routeNames";

/** A stack hands each screen the parameters of its own route; its types can't say so for a table. */
export type StackProps = NativeStackScreenProps<ParamListBase>;

export const screenComponent = ({ getComponent }: RouteRecord) =>
  getComponent() as ComponentType<StackProps>;

export const screenOptions = ({ options }: RouteRecord, props: StackProps): RouteOptions =>
  typeof options === "function" ? (options as (props: StackProps) => RouteOptions)(props) : options;
