// Se carga antes que el anfitrión: su `require('electron')` encuentra la capa de esta carpeta.
const Modulo = require('node:module');

const capa = require.resolve('./index.cjs');
const resolver = Modulo._resolveFilename;
Modulo._resolveFilename = function (peticion, ...resto) {
  return /^electron(\/main)?$/.test(peticion) ? capa : resolver.call(this, peticion, ...resto);
};
