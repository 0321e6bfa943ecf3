/*
 * Drives the Accesos service through funcion, with an Almacen, a BuzonLocal whose mails can be
 * read back, and a clock moved by hand. Before each test the state is built again with one owner,
 * Luis, whose session is kept in dueno. The checks mostly compare the refusal code, or 'bien',
 * that codigoDe gives back, and then look at the records, events and mails left behind. Time and
 * earlier attempts add up within a test, so an extra call in the middle can use up a count that a
 * later line depends on.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Acceso, Dispositivo, EventoAcceso } from '../../../src/base/tipos/accesos.ts';
import { Almacen } from '../almacen.ts';
import { BuzonLocal } from '../buzon.ts';
import { leer, leerTodos, poner } from '../registros.ts';
import { Accesos } from './index.ts';

const MINUTO = 60_000;
const HORA = 60 * MINUTO;

/**
 * Almacen and Accesos both receive a function that reads this variable, so assigning it moves the
 * time for the two at once.
 */
let ahora: number;
let almacen: Almacen;
let buzon: BuzonLocal;
let servicio: Accesos;
/** El pase del dueño, que entra desde la caja. */
let dueno: string;

/**
 * The cast in pedir is not checked: an operation fills in just some of these fields. For example,
 * recuperar returns only mensaje.
 */
type Respuesta = { acceso: Acceso; sesion: string; cambiosContrasena: number; mensaje: string };

/**
 * The uid stands for the computer. Failed attempts are counted by uid and sessions are tied to it,
 * so leaving it out means staying on 'caja'.
 */
const pedir = async (accion: string, datos: object = {}, uid = 'caja') =>
  (await servicio.funcion({ accion, datos }, { uid, tiendaId: 't1' })) as Respuesta;

/** El código con el que el servicio dice que no, o "bien". */
const codigoDe = (accion: string, datos: object = {}, uid?: string): Promise<string> =>
  pedir(accion, datos, uid).then(
    () => 'bien',
    (falla) => falla.detalles?.codigo ?? String(falla),
  );

const entrar = (contrasena: string, uid?: string) => pedir('entrar', { contrasena }, uid);
const accesos = () => leerTodos<Acceso>(almacen, 'tiendas/t1/accesos');
const eventos = () => leerTodos<EventoAcceso>(almacen, 'tiendas/t1/eventosAcceso').map(({ tipo }) => tipo);
/**
 * Reads the last mail delivered, whatever it was, so it has to be called before another mail goes
 * out. It gives a code after recuperar and a temporary password after enviarContrasena.
 */
const oculto = () => buzon.entregados.at(-1)!.oculto!.texto;

/**
 * The person is created without a password and cannot enter with one until fijarContrasena or
 * enviarContrasena is called.
 */
const crear = async (nombre: string, resto: object = {}) =>
  (await pedir('crear', { sesion: dueno, nombre, rol: 'empleado', ...resto })).acceso.id;

beforeEach(async () => {
  ahora = Date.UTC(2026, 11, 21, 18);
  almacen = new Almacen(() => ahora);
  buzon = new BuzonLocal(undefined, () => {});
  servicio = new Accesos(almacen, buzon, () => ahora);
  // Without this record, creating the first person is refused with 'SinEmpezar', as the first test
  // shows.
  almacen.confirmar([poner('tiendas/t1/entorno/estado', { iniciado: true })]);
  // The role asked for is 'empleado' on purpose: the first person becomes the owner anyway, and
  // the other tests rely on it.
  const luis = { nombre: 'Luis', correo: 'luis@t.mx', contrasena: 'luis-1', rol: 'empleado' };
  dueno = (await pedir('crear', luis)).sesion;
});

test('el primer acceso es del dueño y solo hay uno, aunque lo pidan dos a la vez', async () => {
  // Removes Luis so that the next 'crear' is again the first one and needs no session.
  almacen.confirmar(accesos().map(({ id }) => ({ ruta: `tiendas/t1/accesos/${id}`, tipo: 'borrar' })));
  const primero = (contrasena: string) => codigoDe('crear', { nombre: 'Ana', contrasena });
  expect(await Promise.all([primero('ana-1'), primero('ana-2')])).toEqual(['bien', 'YaProtegida']);
  expect(accesos()).toMatchObject([{ nombre: 'Ana', rol: 'dueno', tieneContrasena: true, __orden: ahora }]);
  almacen.confirmar([{ ruta: 'tiendas/t1/entorno/estado', tipo: 'borrar' }]);
  almacen.confirmar(accesos().map(({ id }) => ({ ruta: `tiendas/t1/accesos/${id}`, tipo: 'borrar' })));
  expect(await primero('ana-1')).toBe('SinEmpezar');
  expect(await codigoDe('entrar', { contrasena: 'ana-1' })).toBe('SinAccesos');
});

// The seven attempts start together. Each is counted before its password is compared, so they take
// the numbers 1 to 7 instead of all reading zero: four leave 4, 3, 2 and 1, the fifth blocks, and
// the last two find the block in place.
test('cinco contraseñas equivocadas bloquean esa computadora y avisan al dueño', async () => {
  const intento = () => pedir('entrar', { contrasena: 'otra' }).catch((falla) => falla.detalles);
  const respuestas = await Promise.all(Array.from({ length: 7 }, intento));
  const bloqueado = { codigo: 'Bloqueado', bloqueadoHasta: ahora + 3 * MINUTO };
  expect(respuestas).toEqual([
    ...[4, 3, 2, 1].map((restantes) => ({ codigo: 'Incorrecta', restantes })),
    ...Array(3).fill(bloqueado),
  ]);
  // toMatchObject also compares the array's length, so this proves that the sixth and seventh
  // attempts sent no second mail.
  expect(buzon.entregados).toMatchObject([{ para: 'luis@t.mx' }]);
  expect(eventos()).toEqual(['alta', 'bloqueo']);
  // The block is checked before the password, so even the right one is refused.
  expect(await codigoDe('entrar', { contrasena: 'luis-1' })).toBe('Bloqueado');
  expect((await entrar('luis-1', 'otra-caja')).acceso.nombre).toBe('Luis');
  // The block ends at this exact millisecond, because entrar refuses only while hasta is greater
  // than ahora. The next failure starts a new count at 1.
  ahora += 3 * MINUTO;
  expect(await codigoDe('entrar', { contrasena: 'mala' })).toBe('Incorrecta');
  expect(await codigoDe('entrar', { contrasena: 'luis-1' })).toBe('bien');
});

test('entrar con la propia no da intentos sin fin para adivinar la del dueño', async () => {
  const ana = await crear('Ana');
  await pedir('fijarContrasena', { sesion: dueno, accesoId: ana, contrasena: 'ana-1' });
  const probar = () => codigoDe('entrar', { contrasena: 'otra' });
  // Entering after a failure spends one 'perdon', and five fit. The first five rounds each go back
  // to zero. In the sixth, the four failures are put back after entering, so the next wrong
  // password is the fifth and blocks.
  for (const fallos of [1, 1, 1, 1, 1, 4]) {
    for (let i = 0; i < fallos; i++) expect(await probar()).toBe('Incorrecta');
    expect(await codigoDe('entrar', { contrasena: 'ana-1' })).toBe('bien');
  }
  expect(await probar()).toBe('Bloqueado');
  expect(buzon.entregados).toMatchObject([{ para: 'luis@t.mx' }]);
});

test('con la llave de la tienda no se adivina una contraseña trayendo computadoras nuevas', async () => {
  // Opening a session marks 'mostrador' as a known computer, so it stays outside the shared count
  // for new ones.
  await entrar('luis-1', 'mostrador');
  let comparadas = 0;
  for (let i = 0; i < 50; i++) {
    // Fifty attempts over ten computers are at most five on each. The shared limit stops them
    // after thirty, when each has only three failures, so no computer reaches its own block first.
    const codigo = await codigoDe('entrar', { contrasena: 'otra' }, `nueva-${i % 10}`);
    if (codigo !== 'MuchosDeAfuera') comparadas += 1;
  }
  expect(comparadas).toBe(30);
  const asuntos = buzon.entregados.map(({ asunto }) => asunto);
  expect(asuntos.filter((asunto) => asunto.startsWith('Alguien intenta adivinar'))).toHaveLength(1);

  // El mostrador sigue igual, y el dueño entra en la nueva con su correo.
  expect(await codigoDe('entrar', { contrasena: 'otra' }, 'mostrador')).toBe('Incorrecta');
  expect(await codigoDe('entrar', { contrasena: 'luis-1' }, 'mostrador')).toBe('bien');
  // The shared count is checked before comparing, so the right password gets the same refusal as a
  // wrong one.
  expect(await codigoDe('entrar', { contrasena: 'luis-1' }, 'la-del-dueno')).toBe('MuchosDeAfuera');
  await pedir('recuperar', { correo: 'luis@t.mx' });
  const conCodigo = { correo: 'luis@t.mx', codigo: oculto() };
  // A code does not go through that count, and the session it opens makes the computer known,
  // which is why the password works on the next line.
  expect(await codigoDe('verificarCodigo', conCodigo, 'la-del-dueno')).toBe('bien');
  expect(await codigoDe('entrar', { contrasena: 'luis-1' }, 'la-del-dueno')).toBe('bien');

  ahora += 24 * HORA;
  // A successful entry gives its place in the count back, so forty new computers can enter
  // although only thirty failures fit.
  for (let i = 0; i < 40; i++)
    expect(await codigoDe('entrar', { contrasena: 'luis-1' }, `otra-${i}`)).toBe('bien');
});

test('en una computadora desactivada se prueban tan pocas contraseñas como en una nueva', async () => {
  await entrar('luis-1', 'robada');
  const activar = (activa: boolean) =>
    almacen.confirmar([poner('tiendas/t1/dispositivos/d', { desactivada: !activa })]);
  // Links the uid to the computer record 'd', where the desactivada mark is read.
  almacen.confirmar([poner('tiendas/t1/equipos/robada', { computadora: 'd' })]);
  activar(false);
  let comparadas = 0;
  for (let i = 0; i < 50; i++) {
    // Three minutes let each block run out before the next attempt, so what stops the loop at
    // thirty is the shared limit and not the block.
    ahora += 3 * MINUTO;
    if ((await codigoDe('entrar', { contrasena: 'otra' }, 'robada')) !== 'MuchosDeAfuera') comparadas += 1;
  }
  expect(comparadas).toBe(30);
  activar(true);
  expect(await codigoDe('entrar', { contrasena: 'luis-1' }, 'robada')).toBe('bien');
});

test('un código solo sirve con el correo al que se mandó', async () => {
  await pedir('recuperar', { correo: 'luis@t.mx' });
  await pedir('cambiarCorreo', { sesion: dueno, correo: 'nuevo@t.mx' });
  // The stored hash joins the address and the code, so the same digits with another address do not
  // match.
  expect(await codigoDe('verificarCodigo', { correo: 'nuevo@t.mx', codigo: oculto() })).toBe(
    'CodigoInvalido',
  );
});

test('el código del correo entra una vez, y nadie sabe qué correos son de la tienda', async () => {
  const pedirCodigo = (correo: string) => pedir('recuperar', { correo });
  const { mensaje } = await pedirCodigo('nadie@t.mx');
  expect(buzon.entregados).toEqual([]);
  // Capitals and the trailing space are removed before looking the address up. The two answers
  // differ only in the address typed.
  expect((await pedirCodigo('LUIS@t.mx ')).mensaje).toBe(mensaje.replace('nadie', 'luis'));
  const viejo = oculto();
  await pedirCodigo('luis@t.mx');
  const codigo = oculto();
  const malo = codigo === '0000' ? '1111' : '0000';
  const verificar = (texto: string) => codigoDe('verificarCodigo', { correo: 'luis@t.mx', codigo: texto });
  // Two random codes can be equal, and then the old one would rightly work, so the check is
  // skipped.
  if (viejo !== codigo) expect(await verificar(viejo)).toBe('CodigoInvalido');
  expect(await verificar(codigo)).toBe('bien');
  expect(await verificar(codigo)).toBe('CodigoInvalido');

  await pedirCodigo('luis@t.mx');
  // Five misses use up this code, and the right one is then refused too. The misses in this test
  // add up to nine at most, below the ten that would change the answer to 'DemasiadosErrores'.
  for (let i = 0; i < 5; i++)
    expect(await verificar(oculto() === malo ? '2222' : malo)).toBe('CodigoInvalido');
  expect(await verificar(oculto())).toBe('CodigoInvalido');
  await pedirCodigo('luis@t.mx');
  // A code is valid only while hasta is greater than ahora, so at ten minutes exactly it has
  // already expired.
  ahora += 10 * MINUTO;
  expect(await verificar(oculto())).toBe('CodigoInvalido');
  await pedirCodigo('luis@t.mx');
  // This is the sixth request for this address; five fit.
  expect(await codigoDe('recuperar', { correo: 'luis@t.mx' })).toBe('DemasiadosCodigos');
});

test('diez códigos equivocados al día por computadora y treinta por persona', async () => {
  const probar = (uid: string, codigo = 'x', correo = 'luis@t.mx') =>
    codigoDe('verificarCodigo', { correo, codigo }, uid);
  for (const uid of ['a', 'b', 'c']) {
    for (let i = 0; i < 10; i++) expect(await probar(uid)).toBe('CodigoInvalido');
    expect(await probar(uid)).toBe('DemasiadosErrores');
    // With 'c' the address reaches 3 x 10 = 30 misses, so from here even 'otra' would be refused.
    if (uid === 'c') break;
    await pedir('recuperar', { correo: 'luis@t.mx' });
    expect(await probar(uid, oculto())).toBe('DemasiadosErrores');
    expect(await probar('otra', oculto())).toBe('bien');
  }
  expect(await probar('otra')).toBe('DemasiadosErrores');
  // Un correo que no es de nadie contesta igual.
  for (let i = 0; i < 10; i++) await probar('a', 'x', 'nadie@t.mx');
  // The count is kept by address and computer together, so 'a' had ten fresh attempts with this
  // address.
  expect(await probar('a', 'x', 'nadie@t.mx')).toBe('DemasiadosErrores');
  ahora += 24 * HORA;
  expect(await probar('a')).toBe('CodigoInvalido');
});

test('una contraseña temporal no quita la de siempre', async () => {
  const ana = await crear('Ana', { correo: 'ana@t.mx' });
  await pedir('fijarContrasena', { sesion: dueno, accesoId: ana, contrasena: 'ana-1' });
  await pedir('enviarContrasena', { sesion: dueno, accesoId: ana });
  const temporal = oculto();
  const conTemporal = await entrar(temporal);
  expect(conTemporal.acceso.debeCambiar).toBe(true);
  expect((await entrar('ana-1')).acceso.debeCambiar).toBe(false);
  // Entering with her own password on the line above deleted the temporary one.
  expect(await codigoDe('entrar', { contrasena: temporal })).toBe('Incorrecta');

  await pedir('enviarContrasena', { sesion: dueno, accesoId: ana });
  ahora += 17 * HORA;
  const { sesion } = await entrar(oculto());
  expect(await codigoDe('cambiarContrasena', { sesion, nueva: oculto() })).toBe('ContrasenaOcupada');
  // Tras entrar con la temporal no se pide la actual; la siguiente vez, sí.
  expect(await codigoDe('cambiarContrasena', { sesion, nueva: 'ana-2' })).toBe('bien');
  // Sending the same new password again is accepted without the current one; a different one is
  // not.
  expect(await codigoDe('cambiarContrasena', { sesion, nueva: 'ana-2' })).toBe('bien');
  expect(await codigoDe('cambiarContrasena', { sesion, nueva: 'ana-3' })).toBe('Incorrecta');
  expect(accesos()[1]).toMatchObject({ debeCambiar: false, cambiosContrasena: 2 });

  dueno = (await entrar('luis-1')).sesion;
  await pedir('enviarContrasena', { sesion: dueno, accesoId: ana });
  ahora += 24 * HORA;
  // Knowing an expired temporary password is not counted as a failure: entrar puts the earlier
  // count back.
  expect(await codigoDe('entrar', { contrasena: oculto() })).toBe('TemporalVencida');
  expect(await codigoDe('entrar', { contrasena: 'ana-2' })).toBe('bien');
});

test('nadie puede adivinar una contraseña ajena cambiando la suya', async () => {
  const ana = await crear('Ana');
  await pedir('fijarContrasena', { sesion: dueno, accesoId: ana, contrasena: 'ana-1' });
  const { sesion } = await entrar('ana-1');
  const probar = (nueva: string) => codigoDe('cambiarContrasena', { sesion, actual: 'ana-1', nueva });
  // 'ContrasenaOcupada' tells the caller that somebody uses that password, so after five such
  // answers even a free one has to wait.
  for (let i = 0; i < 5; i++) expect(await probar('luis-1')).toBe('ContrasenaOcupada');
  expect(await probar('ana-2')).toBe('Espera');
  ahora += 15 * MINUTO;
  expect(await probar('ana-2')).toBe('bien');
});

test('cambiar de contraseña o perder el acceso termina las demás sesiones', async () => {
  const ana = await crear('Ana');
  await pedir('fijarContrasena', { sesion: dueno, accesoId: ana, contrasena: 'ana-1' });
  const [una, otra] = [await entrar('ana-1'), await entrar('ana-1')];
  const ponerCorreo = (sesion: string, uid?: string) =>
    codigoDe('cambiarCorreo', { sesion, correo: 'ana@t.mx' }, uid);
  await pedir('cambiarContrasena', { sesion: una.sesion, actual: 'ana-1', nueva: 'ana-2' });
  expect(await ponerCorreo(una.sesion)).toBe('bien');
  // The pass is tied to the computer where it was opened.
  expect(await ponerCorreo(una.sesion, 'otra-caja')).toBe('SesionVencida');
  // Changing the password keeps the session that did it and ends the person's others.
  expect(await ponerCorreo(otra.sesion)).toBe('SesionVencida');
  await pedir('desactivar', { sesion: dueno, accesoId: ana });
  expect(await ponerCorreo(una.sesion)).toBe('SesionVencida');
  expect(await codigoDe('entrar', { contrasena: 'ana-2' })).toBe('Incorrecta');
  // Su contraseña sigue apartada: si vuelve, no habrá dos iguales.
  const datos = { sesion: dueno, accesoId: await crear('Eva'), contrasena: 'ana-2' };
  expect(await codigoDe('fijarContrasena', datos)).toBe('ContrasenaOcupada');
  await pedir('reactivar', { sesion: dueno, accesoId: ana });
  expect(await codigoDe('entrar', { contrasena: 'ana-2' })).toBe('bien');
  // The owner's session was opened at the start of the test and lasts eighteen hours, so it ends
  // right here.
  ahora += 18 * HORA;
  expect(await codigoDe('crear', { sesion: dueno, nombre: 'Raúl' })).toBe('SesionVencida');
});

test('siempre queda un dueño que puede entrar', async () => {
  const luis = accesos()[0]!;
  const eva = await crear('Eva', { rol: 'dueno', correo: 'eva@t.mx' });
  const degradar = () =>
    codigoDe('editar', { sesion: dueno, accesoId: luis.id, nombre: 'Luis', rol: 'empleado' });
  expect(await codigoDe('desactivar', { sesion: dueno, accesoId: luis.id })).toBe('ConUnoMismo');
  // Una temporal no cuenta: puede vencer sin que nadie la use.
  await pedir('enviarContrasena', { sesion: dueno, accesoId: eva });
  expect(await degradar()).toBe('UltimoDueno');
  await pedir('fijarContrasena', { sesion: dueno, accesoId: eva, contrasena: 'eva-1' });
  expect(await degradar()).toBe('bien');
  // The same session loses its power at once, because the role is read from the person's record on
  // each call.
  expect(await codigoDe('crear', { sesion: dueno, nombre: 'Raúl' })).toBe('SoloDueno');
});

test('lo que no se puede guardar dice por qué', async () => {
  const ana = await crear('Ana');
  // Later keys win, so each case replaces only the field it wants to spoil.
  const con = (datos: object) => ({ sesion: dueno, accesoId: ana, nombre: 'Ana', ...datos });
  expect(await codigoDe('editar', con({ correo: 'luis@t.mx' }))).toBe('CorreoOcupado');
  expect(await codigoDe('editar', con({ accesoId: 'x' }))).toBe('NoExiste');
  expect(await codigoDe('enviarContrasena', con({}))).toBe('SinCorreo');
  await expect(pedir('editar', con({ telefono: '123' }))).rejects.toThrow(
    'El teléfono tiene que tener 10 dígitos.',
  );
  for (let i = accesos().length; i < 30; i++) await crear(`Persona ${i}`);
  expect(await codigoDe('crear', con({}))).toBe('Limite');
  // Leaving with an unknown pass is not an error; there is simply nothing to delete.
  expect(await codigoDe('salir', { sesion: 'inventada' })).toBe('bien');
});

test('solo el dueño desactiva una computadora o le manda mensajes, y siempre con su nombre', async () => {
  const computadora = () => leer<Dispositivo>(almacen, 'tiendas/t1/dispositivos/d');
  almacen.confirmar([poner('tiendas/t1/dispositivos/d', { nombre: 'Bodega' })]);
  const ana = await crear('Ana');
  await pedir('fijarContrasena', { sesion: dueno, accesoId: ana, contrasena: 'ana-1' });
  const { sesion } = await entrar('ana-1');
  // The 'de' sent here must be ignored: the message ends up signed by Luis, who holds the session.
  const datos = { computadoraId: 'd', texto: ' Cierra  a las 9 ', de: 'Ana' };
  for (const accion of ['desactivarComputadora', 'reactivarComputadora', 'avisarComputadora']) {
    expect(await codigoDe(accion, { ...datos, sesion })).toBe('SoloDueno');
    expect(await codigoDe(accion, datos)).toBe('SesionVencida');
    expect(await codigoDe(accion, { ...datos, sesion: dueno, computadoraId: 'x' })).toBe('SinComputadora');
  }
  await pedir('avisarComputadora', { ...datos, sesion: dueno });
  await pedir('desactivarComputadora', { ...datos, sesion: dueno });
  const aviso = { texto: 'Cierra a las 9', de: 'Luis', en: ahora };
  // The message is still there after switching the computer off, so one change does not erase the
  // other's fields.
  expect(computadora()).toMatchObject({ nombre: 'Bodega', desactivada: true, desactivadaPor: 'Luis', aviso });
  await pedir('reactivarComputadora', { ...datos, sesion: dueno });
  expect(computadora()).toMatchObject({ desactivada: false, desactivadaPor: null });
});

test('con contraseñas, la llave de la tienda es solo del dueño', async () => {
  // Returns a function because toThrow has to make the call itself to catch the error.
  const exigir = (sesion: unknown) => () => servicio.exigirDueno({ uid: 'caja', tiendaId: 't1' }, sesion);
  expect(exigir(undefined)).toThrow(/Tu sesión terminó/);
  expect(exigir(dueno)).not.toThrow();
});
