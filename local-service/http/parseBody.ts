import express from "express";

/** Middleware that reads a JSON body or a form. */
export const parseBody = [express.json({ limit: "20mb" }), express.urlencoded({ extended: false })];
